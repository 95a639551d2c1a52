namespace QuietPieces.Engine;

/// <summary>Values by key in one file. Each write survives a crash as soon as the call returns. Any thread.</summary>
public sealed class KeyValueStore
{
    private KeyValueStore()
    {
    }

    public static KeyValueStore Open(string file) => throw new NotImplementedException();

    public int GetInt(string key, int otherwise) => throw new NotImplementedException();

    public float GetFloat(string key, float otherwise) => throw new NotImplementedException();

    public string GetString(string key, string otherwise) => throw new NotImplementedException();

    public void Set(string key, int value) => throw new NotImplementedException();

    public void Set(string key, float value) => throw new NotImplementedException();

    public void Set(string key, string value) => throw new NotImplementedException();

    public int Increase(string key) => throw new NotImplementedException();

    public bool Has(string key) => throw new NotImplementedException();

    public void Delete(string key) => throw new NotImplementedException();

    public void DeleteAll() => throw new NotImplementedException();
}

/// <summary>Two stores, two files. They never share a key by accident.</summary>
public static class Stores
{
    public static KeyValueStore Player => throw new NotImplementedException();

    public static KeyValueStore Engine => throw new NotImplementedException();
}
