#pragma once

// What every page gets before its own scripts run.
namespace engine {

// Pages call a function of their own world. It raises an event that a script of ours, in a world that no page
// can reach, passes on with the page's true origin. Neither exists in frames.
inline constexpr const char* MessageFunction = R"(
window.CallFromJS = text => window.dispatchEvent(new CustomEvent('CallFromJS', {detail: String(text)}));
)";
inline constexpr const char* MessagePassing = R"(
window.addEventListener('CallFromJS', event => window.webkit.messageHandlers.game.postMessage(
    {text: event.detail, origin: window.location.origin}));
)";

// The browser has no window to open the list of a choice in. So the page itself shows it, as phones do: from
// below.
inline constexpr const char* ChoiceList = R"(
document.addEventListener('mousedown', event => {
    const select = event.target.closest && event.target.closest('select');
    if (!select || select.disabled || select.multiple || select.size > 1) return;
    event.preventDefault();
    select.focus();
    const add = (parent, style, text = '') => {
        const element = parent.appendChild(document.createElement('div'));
        element.style.cssText = 'all: initial; display: block; box-sizing: border-box; ' + style;
        element.textContent = text;
        return element;
    };
    const cover = add(document.documentElement, 'position: fixed; inset: 0; z-index: 2147483647; background: #0006');
    const list = add(cover, 'position: absolute; left: 0; right: 0; bottom: 0; max-height: 70%; overflow-y: auto; ' +
        'background: #fff; border-radius: 12px 12px 0 0');
    for (const option of select.options) {
        const row = add(list, 'padding: 12px 20px; min-height: 44px; border-top: 1px solid #0001; font: 16px/20px ' +
            getComputedStyle(select).fontFamily + '; color: ' + (option.disabled ? '#999' : '#222') +
            (option.selected ? '; background: #0001' : ''), option.label);
        row.onclick = () => {
            if (option.disabled || option.selected) return;
            option.selected = true;
            for (const type of ['input', 'change']) select.dispatchEvent(new Event(type, {bubbles: true}));
        };
    }
    cover.onclick = () => cover.remove();
}, true);
)";

}  // namespace engine
