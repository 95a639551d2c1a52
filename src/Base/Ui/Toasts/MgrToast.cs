namespace QuietPieces.Base.Ui;

/// <summary>Short messages above all pages, one at a time. A new text replaces the old one; the same text again changes nothing.</summary>
public sealed class MgrToast : SingleMono<MgrToast>
{
    private BaseToast? _curToast;

    internal SceneObject Layer { get; private set; } = null!;

    public static bool IsShowing => instance._curToast is not null;

    /// <summary>Until then nothing is shown.</summary>
    public static new void Init(Action? initComplete = null)
    {
        ((SingleBase)instance).Init(initComplete);
        instance.Layer = MgrUI.instance.UIToast;
        instance.Owner.SetParent(instance.Layer);
        (instance.inited, instance.initing) = (true, false);
    }

    public static void ShowToast<T>(BaseDataToast? dataToast) where T : BaseToast, new()
    {
        var self = instance;
        if (dataToast is null || !self.inited || self._curToast?.dataToast?.content == dataToast.content) return;
        Clear();
        self._curToast = self.Owner.Get<T>() ?? self.Owner.Add<T>();
        self._curToast.show(dataToast);
    }

    /// <summary>Only if it is of this kind.</summary>
    public static void HideToast<T>() where T : BaseToast
    {
        if (instance._curToast is T) Clear();
    }

    public static void Clear()
    {
        var toast = instance._curToast;
        instance._curToast = null;
        toast?.closeToast();
    }
}
