// Read by the leak checker of the ci preset. GLib, below the web page view, keeps its types for the life of the process.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libglib-2.0.so\n"
           "leak:libgobject-2.0.so\n"
           "leak:libgio-2.0.so\n";
}
