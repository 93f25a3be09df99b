// Read by the leak checker of the ci preset. The browser below the web page view, GLib below that, and the message bus
// that a window asks for keep some things for the life of the process.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libWPEWebKit\n"
           "leak:libglib-2.0.so\n"
           "leak:libgobject-2.0.so\n"
           "leak:libgio-2.0.so\n"
           "leak:libdbus-1.so\n";
}

#if __has_feature(address_sanitizer)
// A graphics driver points to what it keeps. Once unloaded with its window it could not, and that would count as lost.
extern "C" int dlclose(void*) { return 0; }
#endif
