namespace QuietPieces.Game.Puzzle;

/// <summary>The light on every piece, by its number, whether it has a view or not: white, cuts, outline and opacity.</summary>
public sealed class JigsawPenDisplayManager : Singleton<JigsawPenDisplayManager>
{
    private const int White = 0, HighLight = 1, OutLine = 2, Opacity = 3;
    private readonly Vector4[] _colorBlend;
    private readonly List<JigsawPenDisplay>?[] _displays;

    public JigsawPenDisplayManager()
    {
        int most = JigsawDifficultyInfo.GetLut().Values.Max(static info => info.PieceCount);
        (_colorBlend, _displays) = (new Vector4[most], new List<JigsawPenDisplay>?[most]);
    }

    /// <summary>A puzzle is set up: its pieces lie there with their cuts, also those that weren't in sight yet. Nothing stays of the one before.</summary>
    public void Reset()
    {
        for (int id = 0; id < _colorBlend.Length; id++)
        {
            for (int channel = White; channel <= Opacity; channel++) Internal_Set(id, channel is HighLight or Opacity ? 1 : 0, channel);
        }
    }

    public void Register(JigsawPenDisplay display)
    {
        if (IsKnown(display.OriginalIndex)) (_displays[display.OriginalIndex] ??= []).Add(display);
    }

    public void UnRegister(JigsawPenDisplay display)
    {
        if (IsKnown(display.OriginalIndex)) _displays[display.OriginalIndex]?.Remove(display);
    }

    public float GetWhiteBlend(int id) => Internal_Get(id, White);

    public void SetWhiteBlend(int id, float value) => Internal_Set(id, value, White);

    public float GetHighLight(int id) => Internal_Get(id, HighLight);

    public void SetHighLight(int id, float value) => Internal_Set(id, value, HighLight);

    public float GetOutLine(int id) => Internal_Get(id, OutLine);

    public void SetOutLine(int id, float value) => Internal_Set(id, value, OutLine);

    public float GetAlpha(int id) => Internal_Get(id, Opacity);

    public void SetAlpha(int id, float value) => Internal_Set(id, value, Opacity);

    public Color GetColor(int id)
    {
        var light = IsKnown(id) ? _colorBlend[id] : default;
        return new(light.X, light.Y, light.Z, light.W);
    }

    public float Internal_Get(int id, int channel) => IsKnown(id) ? _colorBlend[id][channel] : 0;

    public void Internal_Set(int id, float value, int channel)
    {
        if (!IsKnown(id) || _colorBlend[id][channel] == value) return;
        _colorBlend[id][channel] = value;
        if (_displays[id] is not { } displays) return;
        foreach (var display in displays) display.DisplayImage.MarkDirty();
    }

    /// <summary>The end of a picture, for one piece: its outline flashes, then its cuts fade.</summary>
    public void ShowHighLightBlendAnim(int id, Sequence wave, float start)
    {
        wave.Insert(start, Tween.To(static () => 0, v => SetOutLine(id, v), 1, 0.4f).Ease(Ease.Linear));
        wave.Insert(start + 0.4f, Tween.To(static () => 1, v => SetOutLine(id, v), 0, 0.44f).Ease(Ease.Linear));
        wave.Insert(start + 0.84f, Tween.To(static () => 1, v => SetHighLight(id, v), 0, 0.56f).Ease(Ease.Linear));
    }

    private bool IsKnown(int id) => (uint)id < (uint)_colorBlend.Length;
}
