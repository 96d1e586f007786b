#include "app/DataFolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

// The folder itself is locked, which works where nothing may be written, too.
DataFolderLock::DataFolderLock(const std::filesystem::path& folder)
    : descriptor_(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    if (flock(descriptor_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK)
        return;
    close(descriptor_);
    throw std::runtime_error("Zumalo is running already with its data in " + folder.string()
        + ". A second copy needs a folder of its own: --data DIR");
}

DataFolderLock::~DataFolderLock() { close(descriptor_); }
