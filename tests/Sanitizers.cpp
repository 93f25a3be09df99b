// Read by the leak checker of the ci preset. The browser below the web page view, and GLib below that, keep
// some things for the life of the process.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libWPEWebKit\n"
           "leak:libglib-2.0.so\n"
           "leak:libgobject-2.0.so\n"
           "leak:libgio-2.0.so\n";
}
