namespace QuietPieces.Base.Core;

/// <summary>Hands data to one receiver; without one it is dropped.</summary>
public sealed class Pipe<T>
{
    private Action<T>? _output;

    public void output(Action<T> receiver) => _output = receiver;

    public void input(T inputData) => _output?.Invoke(inputData);
}
