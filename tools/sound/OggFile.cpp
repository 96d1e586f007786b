#include "OggFile.h"

#include <vorbis/vorbisenc.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace {

constexpr float quality = 0.4f; // about 128 kbit/s for music

void WritePage(std::ofstream& file, const ogg_page& page) {
    file.write(reinterpret_cast<const char*>(page.header), page.header_len);
    file.write(reinterpret_cast<const char*>(page.body), page.body_len);
}

} // namespace

void WriteOggFile(const std::filesystem::path& path, const Stereo& sound, const std::string& title) {
    std::ofstream file(path, std::ios::binary);

    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, static_cast<long>(sampleRate), quality) != 0)
        throw std::runtime_error("the encoder refuses the sample rate");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_comment_add_tag(&comment, "TITLE", title.c_str());
    vorbis_dsp_state encoder;
    vorbis_analysis_init(&encoder, &info);
    vorbis_block block;
    vorbis_block_init(&encoder, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1); // a fixed serial number keeps the bytes the same

    ogg_packet identification, comments, codebooks, packet;
    ogg_page page;
    vorbis_analysis_headerout(&encoder, &comment, &identification, &comments, &codebooks);
    for (ogg_packet* header : {&identification, &comments, &codebooks})
        ogg_stream_packetin(&stream, header);
    while (ogg_stream_flush(&stream, &page) != 0)
        WritePage(file, page);

    constexpr std::size_t portion = 4096;
    for (std::size_t start = 0;; start += portion) {
        const std::size_t count = start < sound.Size() ? std::min(portion, sound.Size() - start) : 0;
        if (count > 0) {
            float** input = vorbis_analysis_buffer(&encoder, static_cast<int>(count));
            std::copy_n(sound.left.data() + start, count, input[0]);
            std::copy_n(sound.right.data() + start, count, input[1]);
        }
        vorbis_analysis_wrote(&encoder, static_cast<int>(count)); // nothing written means the end
        while (vorbis_analysis_blockout(&encoder, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&encoder, &packet) != 0) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page) != 0)
                    WritePage(file, page);
            }
        }
        if (count == 0)
            break;
    }

    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&encoder);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);

    file.close();
    if (!file) // the disk may be full
        throw std::runtime_error("cannot write " + path.string());
}

Stereo ReadOggFile(const std::filesystem::path& path) {
    OggVorbis_File file;
    if (ov_fopen(path.c_str(), &file) != 0)
        throw std::runtime_error("cannot read " + path.string());
    Stereo sound;
    for (;;) {
        float** samples = nullptr;
        int part = 0;
        const long count = ov_read_float(&file, &samples, 4096, &part);
        if (count <= 0)
            break;
        sound.left.insert(sound.left.end(), samples[0], samples[0] + count);
        sound.right.insert(sound.right.end(), samples[1], samples[1] + count);
    }
    ov_clear(&file);
    return sound;
}
