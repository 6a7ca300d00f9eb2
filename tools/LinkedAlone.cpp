// The programs linked-base and linked-shared do nothing. That they link shows that their layer needs none above it.
int main() {}
