#include "engine/camera/CameraDriver.h"

#include <fmt/format.h>
#include <linux/videodev2.h>

#include <cerrno>
#include <cstring>

static constexpr std::uint32_t bufferCount = 4;
static constexpr std::uint32_t pixelFormats[] = {
    V4L2_PIX_FMT_YUYV, V4L2_PIX_FMT_NV12, V4L2_PIX_FMT_YUV420, V4L2_PIX_FMT_MJPEG, V4L2_PIX_FMT_JPEG};
static constexpr glm::ivec2 usualSizes[] = {{1280, 720}, {640, 480}, {640, 360}, {1920, 1080}};
static constexpr float wantedPictureRate = 30;

static CameraFailure FailureOf(int error, const char* purpose) {
    const std::string text = fmt::format("{} failed: {}", purpose, std::strerror(error));
    switch (error) {
    case ENOENT:
    case ENODEV:
    case ENXIO:
        return {CameraState::Missing, text};
    case EBUSY:
        return {CameraState::Busy, text};
    case EACCES:
    case EPERM:
        return {CameraState::Forbidden, text};
    default:
        return {CameraState::Unsuitable, text};
    }
}

CameraDriver::CameraDriver(std::shared_ptr<const DriverCalls> calls, const std::filesystem::path& device)
    : calls_(std::move(calls)), descriptor_(calls_->Open(device)) {
    if (descriptor_ < 0)
        throw FailureOf(errno, "Opening the camera");
}

CameraDriver::~CameraDriver() {
    for (const Memory& memory : memories_)
        calls_->Unmap(memory.start, memory.length);
    calls_->Close(descriptor_);
}

void CameraDriver::Call(unsigned long request, void* argument, const char* purpose) const {
    if (calls_->Control(descriptor_, request, argument) < 0)
        throw FailureOf(errno, purpose);
}

std::optional<CameraIdentity> CameraDriver::Identify() const {
    v4l2_capability abilities {};
    if (calls_->Control(descriptor_, VIDIOC_QUERYCAP, &abilities) < 0)
        return {};
    const bool isDetailed = abilities.capabilities & V4L2_CAP_DEVICE_CAPS;
    const std::uint32_t here = isDetailed ? abilities.device_caps : abilities.capabilities;
    if (!(here & V4L2_CAP_VIDEO_CAPTURE) || !(here & V4L2_CAP_STREAMING) || here & V4L2_CAP_IO_MC
        || !ChooseMode(ListModes()))
        return {};
    return CameraIdentity {
        reinterpret_cast<const char*>(abilities.card), reinterpret_cast<const char*>(abilities.bus_info)};
}

CameraFacing CameraDriver::ReadFacing() const {
    v4l2_control control {V4L2_CID_CAMERA_ORIENTATION, 0};
    const bool isKnown = calls_->Control(descriptor_, VIDIOC_G_CTRL, &control) == 0;
    return isKnown && control.value == V4L2_CAMERA_ORIENTATION_BACK ? CameraFacing::Away
                                                                    : CameraFacing::Players;
}

std::vector<CameraMode> CameraDriver::ListModes() const {
    std::vector<CameraMode> modes;
    for (const std::uint32_t pixelFormat : pixelFormats)
        for (const glm::ivec2 size : ListSizes(pixelFormat))
            modes.push_back({pixelFormat, size, FindPictureRate(pixelFormat, size)});
    return modes;
}

std::vector<glm::ivec2> CameraDriver::ListSizes(std::uint32_t pixelFormat) const {
    std::vector<glm::ivec2> sizes;
    v4l2_frmsizeenum entry {};
    entry.pixel_format = pixelFormat;
    for (; calls_->Control(descriptor_, VIDIOC_ENUM_FRAMESIZES, &entry) == 0; ++entry.index) {
        if (entry.type == V4L2_FRMSIZE_TYPE_DISCRETE) {
            sizes.emplace_back(entry.discrete.width, entry.discrete.height);
            continue;
        }
        const v4l2_frmsize_stepwise& range = entry.stepwise; // any size within it, and this is the only entry
        for (const glm::ivec2 size : usualSizes)
            if (size.x >= int(range.min_width) && size.x <= int(range.max_width)
                && size.y >= int(range.min_height) && size.y <= int(range.max_height))
                sizes.push_back(size);
        break;
    }
    return sizes;
}

float CameraDriver::FindPictureRate(std::uint32_t pixelFormat, glm::ivec2 size) const {
    float best = 0;
    v4l2_frmivalenum entry {};
    entry.pixel_format = pixelFormat;
    entry.width = std::uint32_t(size.x);
    entry.height = std::uint32_t(size.y);
    for (; calls_->Control(descriptor_, VIDIOC_ENUM_FRAMEINTERVALS, &entry) == 0; ++entry.index) {
        if (entry.type != V4L2_FRMIVAL_TYPE_DISCRETE)
            return wantedPictureRate; // any rate within a range
        const float rate = float(entry.discrete.denominator) / float(std::max(1u, entry.discrete.numerator));
        if (std::abs(rate - wantedPictureRate) < std::abs(best - wantedPictureRate))
            best = rate;
    }
    return entry.index == 0 ? wantedPictureRate : best; // not every driver tells
}

void CameraDriver::SetMode() {
    const std::vector<CameraMode> modes = ListModes();
    const CameraMode* wanted = ChooseMode(modes);
    if (!wanted)
        throw CameraFailure(CameraState::Unsuitable, "The camera takes no pictures of 16:9 or 4:3");
    mode_ = *wanted;

    v4l2_format format {};
    format.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
    v4l2_pix_format& pixels = format.fmt.pix;
    pixels.width = std::uint32_t(mode_.size.x);
    pixels.height = std::uint32_t(mode_.size.y);
    pixels.pixelformat = mode_.pixelFormat;
    pixels.field = V4L2_FIELD_NONE;
    Call(VIDIOC_S_FMT, &format, "Choosing the camera's mode");

    // Drivers may settle for something else than they were asked for.
    mode_.size = {pixels.width, pixels.height};
    if (pixels.pixelformat != mode_.pixelFormat || !HasUsableShape(mode_.size))
        throw CameraFailure(CameraState::Unsuitable,
            fmt::format("The camera insists on pictures of {} x {}", mode_.size.x, mode_.size.y));
    rowBytes_ = int(pixels.bytesperline);
    const std::uint32_t planeBytes = pixels.bytesperline * pixels.height;
    leastBytes_ = IsCompressed(mode_)            ? 1
        : mode_.pixelFormat == V4L2_PIX_FMT_YUYV ? planeBytes
                                                 : planeBytes + planeBytes / 2;
    const std::uint32_t matrix = pixels.ycbcr_enc == V4L2_YCBCR_ENC_DEFAULT
        ? V4L2_MAP_YCBCR_ENC_DEFAULT(pixels.colorspace)
        : pixels.ycbcr_enc;
    matrix_ = matrix == V4L2_YCBCR_ENC_709 ? YuvMatrix::Bt709 : YuvMatrix::Bt601;
    const std::uint32_t range = pixels.quantization == V4L2_QUANTIZATION_DEFAULT
        ? V4L2_MAP_QUANTIZATION_DEFAULT(false, pixels.colorspace, matrix)
        : pixels.quantization;
    range_ = range == V4L2_QUANTIZATION_FULL_RANGE ? YuvRange::Full : YuvRange::Limited;

    v4l2_streamparm speed {};
    speed.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
    speed.parm.capture.timeperframe = {1, std::uint32_t(std::lround(mode_.pictureRate))};
    calls_->Control(descriptor_, VIDIOC_S_PARM, &speed); // some cameras have one speed only
}

void CameraDriver::MakeBuffers() {
    v4l2_requestbuffers request {};
    request.count = bufferCount;
    request.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
    request.memory = V4L2_MEMORY_MMAP;
    Call(VIDIOC_REQBUFS, &request, "Asking for the camera's buffers");

    for (std::uint32_t index = 0; index < request.count; ++index) {
        v4l2_buffer buffer {};
        buffer.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
        buffer.memory = V4L2_MEMORY_MMAP;
        buffer.index = index;
        Call(VIDIOC_QUERYBUF, &buffer, "Asking for a camera's buffer");
        void* memory = calls_->Map(descriptor_, buffer.length, buffer.m.offset);
        if (!memory)
            throw FailureOf(errno, "Opening a camera's buffer");
        memories_.push_back({memory, buffer.length});
        GiveToDriver(index);
    }
}

// Fails after the camera was stopped or unplugged, when nobody needs it any more.
void CameraDriver::GiveToDriver(std::uint32_t index) const {
    v4l2_buffer buffer {};
    buffer.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
    buffer.memory = V4L2_MEMORY_MMAP;
    buffer.index = index;
    calls_->Control(descriptor_, VIDIOC_QBUF, &buffer);
}

void CameraDriver::Start() {
    SetMode();
    MakeBuffers();
    int type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
    Call(VIDIOC_STREAMON, &type, "Starting the camera");
    KeepPictureRate();
}

// In the evening, many cameras expose each picture longer, and take half as many. Dark ones are better:
// players are found in them as well. The camera keeps its settings, so they are put back for other programs.
void CameraDriver::KeepPictureRate() {
    v4l2_control priority {V4L2_CID_EXPOSURE_AUTO_PRIORITY, 0};
    if (calls_->Control(descriptor_, VIDIOC_G_CTRL, &priority) < 0) // not every camera has it
        return;
    exposurePriority_ = std::exchange(priority.value, 0);
    if (exposurePriority_ != 0)
        calls_->Control(descriptor_, VIDIOC_S_CTRL, &priority);
}

void CameraDriver::Stop() {
    v4l2_control priority {V4L2_CID_EXPOSURE_AUTO_PRIORITY, std::exchange(exposurePriority_, 0)};
    if (priority.value != 0)
        calls_->Control(descriptor_, VIDIOC_S_CTRL, &priority);
    int type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
    calls_->Control(descriptor_, VIDIOC_STREAMOFF, &type);
}

std::optional<CameraDriver::Buffer> CameraDriver::Take(int wakeUp, int milliseconds) {
    calls_->Wait(descriptor_, wakeUp, milliseconds);
    v4l2_buffer buffer {};
    buffer.type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
    buffer.memory = V4L2_MEMORY_MMAP;
    if (calls_->Control(descriptor_, VIDIOC_DQBUF, &buffer) < 0) {
        if (errno == EAGAIN)
            return {};
        throw FailureOf(errno, "Taking a picture");
    }
    if (buffer.flags & V4L2_BUF_FLAG_ERROR || buffer.bytesused < leastBytes_) { // torn: the next one will do
        GiveToDriver(buffer.index);
        return {};
    }

    // Kept open by its pictures, so that they stay readable whatever happens to the camera.
    const std::shared_ptr<const void> owner(
        this, [self = shared_from_this(), index = buffer.index](const void*) { self->GiveToDriver(index); });
    const bool isOnOurClock =
        (buffer.flags & V4L2_BUF_FLAG_TIMESTAMP_MASK) == V4L2_BUF_FLAG_TIMESTAMP_MONOTONIC;
    const auto taken =
        std::chrono::seconds(buffer.timestamp.tv_sec) + std::chrono::microseconds(buffer.timestamp.tv_usec);
    return Buffer {
        {static_cast<const std::uint8_t*>(memories_[buffer.index].start), buffer.bytesused},
        isOnOurClock ? CameraPicture::Clock::time_point(taken) : CameraPicture::Clock::now(),
        owner,
    };
}

YuvPicture CameraDriver::Describe(std::span<const std::uint8_t> bytes) const {
    YuvPicture picture;
    picture.size = mode_.size;
    picture.range = range_;
    picture.matrix = matrix_;
    const std::uint8_t* first = bytes.data();
    const std::uint8_t* second = first + std::ptrdiff_t(rowBytes_) * mode_.size.y;
    switch (mode_.pixelFormat) {
    case V4L2_PIX_FMT_YUYV:
        picture.layout = YuvLayout::Yuyv;
        picture.planes = {first};
        picture.rowBytes = {rowBytes_};
        break;
    case V4L2_PIX_FMT_NV12:
        picture.layout = YuvLayout::Nv12;
        picture.planes = {first, second};
        picture.rowBytes = {rowBytes_, rowBytes_};
        break;
    case V4L2_PIX_FMT_YUV420:
        picture.layout = YuvLayout::Yuv420;
        picture.planes = {first, second, second + std::ptrdiff_t(rowBytes_ / 2) * (mode_.size.y / 2)};
        picture.rowBytes = {rowBytes_, rowBytes_ / 2, rowBytes_ / 2};
        break;
    }
    return picture;
}
