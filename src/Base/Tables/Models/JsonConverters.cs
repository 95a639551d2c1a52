using System.Text.Json;
using System.Text.Json.Serialization;

namespace QuietPieces.Base.Tables;

/// <summary>Takes flags as people write them: true, "YES", 1. What it doesn't know is false.</summary>
public sealed class BooleanJsonConverter : JsonConverter<bool>
{
    public override bool Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => CsvParser.IsYes(JsonText.Of(ref reader));

    public override void Write(Utf8JsonWriter writer, bool value, JsonSerializerOptions options) => writer.WriteBooleanValue(value);
}

/// <summary>Takes whole numbers with and without quotes. What is none is 0.</summary>
public sealed class IntJsonConverter : JsonConverter<int>
{
    public override int Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        QelValueUtils.IntTryParse(JsonText.Of(ref reader), out int number) ? number : 0;

    public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
}

internal static class JsonText
{
    /// <summary>A value as it stands in the text; of an object or a list nothing.</summary>
    public static string Of(ref Utf8JsonReader reader)
    {
        if (reader.TokenType == JsonTokenType.String) return reader.GetString() ?? "";
        if (reader.TokenType is JsonTokenType.StartObject or JsonTokenType.StartArray)
        {
            reader.Skip();
            return "";
        }

        return System.Text.Encoding.UTF8.GetString(reader.ValueSpan);
    }
}
