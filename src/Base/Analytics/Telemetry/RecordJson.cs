using System.Collections;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace QuietPieces.Base.Analytics;

/// <summary>
/// Fields as text and back. What would be no text is refused, above all a piece of the scene: this runs beside the main thread, and must not
/// look into what lives there.
/// </summary>
public static class RecordJson
{
    private const int Deepest = 16;

    /// <summary>Passes a form as it is: no "&amp;" and no "+" stands in it.</summary>
    private static readonly JsonWriterOptions Plain = new() { SkipValidation = true };

    private static readonly JsonWriterOptions Short = new() { SkipValidation = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static readonly JsonSerializerOptions Rows = new() { MaxDepth = Deepest };

    public static string Write(IReadOnlyDictionary<string, object?> fields) => Write(fields, Plain);

    /// <summary>For a file: signs that have no meaning in JSON stay one sign.</summary>
    public static string WriteShort(IReadOnlyDictionary<string, object?> fields) => Write(fields, Short);

    /// <summary>Throws for anything but an object.</summary>
    public static Dictionary<string, object?> Read(string text) =>
        JsonSerializer.Deserialize<Dictionary<string, object?>>(text) ?? throw new JsonException("There are no fields");

    private static string Write(IReadOnlyDictionary<string, object?> fields, JsonWriterOptions options)
    {
        using var bytes = new MemoryStream();
        using (var writer = new Utf8JsonWriter(bytes, options)) WriteValue(writer, fields, Deepest);
        return Encoding.UTF8.GetString(bytes.GetBuffer(), 0, (int)bytes.Length);
    }

    private static void WriteValue(Utf8JsonWriter writer, object? value, int depth)
    {
        if (depth == 0) throw new JsonException("A record goes too deep");
        switch (value)
        {
            case null: writer.WriteNullValue(); break;
            case string text: writer.WriteStringValue(text); break;
            case int number: writer.WriteNumberValue(number); break;
            case long number: writer.WriteNumberValue(number); break;
            case bool yes: writer.WriteBooleanValue(yes); break;
            // Throws for what is no number.
            case float number: writer.WriteNumberValue(number); break;
            case double number: writer.WriteNumberValue(number); break;
            case EngineObject or Delegate: throw new JsonException($"{value.GetType().Name} is no value for a record");
            case JsonElement element: element.WriteTo(writer); break;
            case IReadOnlyDictionary<string, object?> fields:
                writer.WriteStartObject();
                foreach (var (key, field) in fields)
                {
                    writer.WritePropertyName(key);
                    WriteValue(writer, field, depth - 1);
                }

                writer.WriteEndObject();
                break;
            case IDictionary: JsonSerializer.Serialize(writer, value, value.GetType(), Rows); break;
            case IEnumerable list:
                writer.WriteStartArray();
                foreach (object? item in list) WriteValue(writer, item, depth - 1);
                writer.WriteEndArray();
                break;
            // A row of the adverts, say.
            default: JsonSerializer.Serialize(writer, value, value.GetType(), Rows); break;
        }
    }
}
