using BenchmarkDotNet.Attributes;
using QuietPieces.Base.Tables;

namespace QuietPieces.Benchmarks;

/// <summary>Ten thousand pictures, and a thousand texts in thirteen languages: read as tables, and only split into lines. The first may take twice as long.</summary>
[MemoryDiagnoser]
public class TableBenchmarks
{
    private readonly string _folder = Directory.CreateTempSubdirectory("quiet-pieces-bench").FullName;
    private string _pictures = "";
    private string _texts = "";

    [GlobalSetup]
    public void SetUp()
    {
        // The columns that ship.
        _pictures = Write("cms_picture", "ID,Enable,Tag,Pic_Dir,Pic_Type,Pic_Mark,star_reward", 10_000, static i => $"{1000 + i},T,{i % 10}|{i % 7},{1000 + i}a,3,0,1");
        string[] languages = ["zh-CN", "en", "jp", "idn", "pt", "es", "th", "vi", "ru", "fr", "de", "it", "ko"];
        _texts = Write("cms_language", $"id,{string.Join(',', languages)}", 1000, i => $"{100000 + i},{string.Join(',', languages.Select(l => $"Text {i} of many in the language {l}"))}");
    }

    [GlobalCleanup]
    public void CleanUp() => Directory.Delete(_folder, recursive: true);

    [Benchmark(Baseline = true)]
    public int LinesOnly() => File.ReadAllLines(_pictures).Length + File.ReadAllLines(_texts).Length;

    [Benchmark]
    public int Tables() => QelCSVUtil.ModelListWithPath<CmsPictureRawMeta>(_pictures).Count + QelCSVUtil.ModelListWithPath<CmsLanguageRawMeta>(_texts).Count;

    private string Write(string name, string columns, int rows, Func<int, string> row)
    {
        string path = Path.Combine(_folder, name + ".csv");
        File.WriteAllLines(path, [columns, "", "", .. Enumerable.Range(0, rows).Select(row)]);
        return path;
    }
}
