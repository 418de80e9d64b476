namespace Dawnmere.Engine;

/// <summary>Decodes WAV and Ogg Vorbis files.</summary>
internal static class AudioDecoder
{
    /// <summary>Number of Ogg samples decoded before a clip can play. The rest is decoded on another thread, much faster than it is
    /// played.</summary>
    private const int FirstSamples = 1 << 15;

    public static AudioClip? Decode(byte[] file, string path)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        if (file.AsSpan().StartsWith("OggS"u8))
        {
            var reader = new NVorbis.VorbisReader(new MemoryStream(file), closeOnDispose: true);
            var samples = new float[reader.TotalSamples * reader.Channels];
            var clip = new AudioClip(name, samples, reader.Channels, reader.SampleRate);
            var filled = Fill(reader, samples, 0, Math.Min(FirstSamples, samples.Length));
            if (filled < FirstSamples)
                reader.Dispose();
            else
                ThreadPool.QueueUserWorkItem(_ => ReadRest(reader, samples, filled, path));
            return clip;
        }
        return DecodeWav(file, path, name);
    }

    private static int Fill(NVorbis.VorbisReader reader, float[] samples, int from, int to)
    {
        while (from < to && reader.ReadSamples(samples, from, to - from) is > 0 and var read)
            from += read;
        return from;
    }

    private static void ReadRest(NVorbis.VorbisReader reader, float[] samples, int from, string path)
    {
        using (reader)
            try
            {
                Fill(reader, samples, from, samples.Length);
            }
            catch (Exception error)
            {
                EngineLog.Error($"{path}: the sound is damaged: {error.Message}");
            }
    }

    private static AudioClip? DecodeWav(ReadOnlySpan<byte> file, string path, string name)
    {
        if (file.Length < 12 || !file.StartsWith("RIFF"u8) || !file[8..].StartsWith("WAVE"u8))
            return ReportUnreadable(path, "neither WAV nor Ogg Vorbis");
        int channels = 0, frequency = 0, bits = 0;
        for (var index = 12; index + 8 <= file.Length;)
        {
            var size = BitConverter.ToInt32(file[(index + 4)..]);
            var body = file[(index + 8)..];
            if (size < 0 || size > body.Length)
                size = body.Length;
            body = body[..size];
            if (file[index..].StartsWith("fmt "u8) && size >= 16)
            {
                if (BitConverter.ToInt16(body) != 1)
                    return ReportUnreadable(path, "only plain PCM is read");
                channels = BitConverter.ToInt16(body[2..]);
                frequency = BitConverter.ToInt32(body[4..]);
                bits = BitConverter.ToInt16(body[14..]);
            }
            else if (file[index..].StartsWith("data"u8))
            {
                if (bits != 16 || channels < 1)
                    return ReportUnreadable(path, "only 16 bits a sample are read");
                var samples = new float[size / 2];
                for (var i = 0; i < samples.Length; i++)
                    samples[i] = BitConverter.ToInt16(body[(i * 2)..]) / 32768f;
                return new AudioClip(name, samples, channels, frequency);
            }
            index += 8 + size + (size & 1);
        }
        return ReportUnreadable(path, "it has no sound in it");
    }

    private static AudioClip? ReportUnreadable(string path, string why)
    {
        EngineLog.Error($"{path}: the sound cannot be read: {why}");
        return null;
    }
}
