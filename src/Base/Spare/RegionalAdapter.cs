namespace QuietPieces.Base.Spare;

/// <summary>Places things between the lower edge of one and the upper edge of another.</summary>
public sealed class RegionalAdapter : Component
{
    [Setting] public bool isInitUIOnStart = true;
    [Setting] public RectTransform? top;
    [Setting] public RectTransform? bottom;
    [Setting] public List<RectTransform> middleObjs = [];

    /// <summary>0.5 is half-way.</summary>
    [Setting] public List<float> middleCenterPercents = [];

    public void SetPos()
    {
        for (int i = 0; i < middleObjs.Count; i++) SetUIPos(top, bottom, middleObjs[i], middleCenterPercents[i]);
    }

    public static void SetUIPos(RectTransform? top, RectTransform? bottom, RectTransform? middleObj, float middleCenterPercent)
    {
        if (top == null || bottom == null || middleObj == null)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, "Adaptation UI Error!！[Obj Have Null Data] ", FatalLevel.Normal);
            return;
        }

        middleObj.LocalPosition = middleObj.LocalPosition with { Y = GetMiddleLocalPosY(top, bottom, middleObj, middleCenterPercent) };
    }

    /// <summary>The part is taken of the sum of both edges, from the screen's lower edge. Only a half lies between them for sure.</summary>
    public static float GetMiddleLocalPosY(RectTransform top, RectTransform bottom, RectTransform middleObj, float middleCenterPercent)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        top.GetWorldCorners(corners);
        var sum = Screen.ToScreen(corners[0]);
        bottom.GetWorldCorners(corners);
        sum += Screen.ToScreen(corners[1]);
        return Screen.ToLocal(middleObj.Owner.Parent!.Transform, sum * middleCenterPercent, out var local) ? local.Y : middleObj.LocalPosition.Y;
    }

    protected override void OnFirstFrame()
    {
        if (isInitUIOnStart) SetPos();
    }
}
