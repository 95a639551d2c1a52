using NVorbis;

namespace QuietPieces.Engine;

/// <summary>An Ogg Vorbis file: short ones are decoded when loaded, music while it plays.</summary>
public sealed class AudioClip : EngineObject
{
    private const float LongestInMemory = 8;

    private AudioClip(byte[] file, string name)
    {
        Name = name;
        File = file;
    }

    /// <summary>In seconds.</summary>
    public float Length { get; private init; }

    internal int Rate { get; private init; }

    /// <summary>Stereo, left and right in turn; null for music.</summary>
    internal float[]? Samples { get; private init; }

    internal byte[] File { get; private init; }

    /// <summary>Null for what is no sound.</summary>
    internal static AudioClip? Read(byte[] file, string name)
    {
        try
        {
            using var reader = new VorbisReader(new MemoryStream(file));
            float length = (float)reader.TotalTime.TotalSeconds;
            float[]? samples = null;
            if (length <= LongestInMemory)
            {
                samples = new float[reader.TotalSamples * 2];
                int filled = 0;
                for (int read; filled < samples.Length && (read = ReadStereo(reader, samples.AsSpan(filled))) > 0;) filled += read;
            }

            return new AudioClip(samples is null ? file : [], name) { Length = length, Rate = reader.SampleRate, Samples = samples };
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            // The decoder has many ways to say that a file is damaged.
            Log.Warning($"The sound \"{name}\" can't be read: {e.Message}");
            return null;
        }
    }

    /// <summary>Decoded samples, always in stereo. 0 at the end.</summary>
    internal static int ReadStereo(VorbisReader reader, Span<float> into)
    {
        if (reader.Channels == 2) return reader.ReadSamples(into);
        float[] mono = new float[into.Length / 2 * reader.Channels];
        int frames = reader.ReadSamples(mono) / reader.Channels;
        for (int i = 0; i < frames; i++) into[2 * i] = into[2 * i + 1] = mono[i * reader.Channels];
        return frames * 2;
    }
}
