namespace QuietPieces.Game.Play;

/// <summary>Every so many seconds.</summary>
public sealed class JigsawFloatPropConstantTimer : FloatPropTimer
{
    private readonly int _intervalShowTime = QelXMaster.GameConfigIntValue("jigsaw_float_hint_strategy_0_time", 45);
    private int _limitTime = QelXMaster.GameConfigIntValue("jigsaw_float_hint_first_time", 30);

    public override void UpdateWhenRunPropTimer(Action<FloatPropLogicType> trigger)
    {
        if (!IsRunning || !CanCount || (DeltaTime += Clock.Delta) <= _limitTime) return;
        _limitTime = _intervalShowTime;
        trigger(FloatPropLogicType.JigsawConstant);
    }
}

/// <summary>After a while in which no piece was touched.</summary>
public sealed class JigsawFloatPropByOperationTimer : FloatPropTimer
{
    private readonly int _intervalShowTime = QelXMaster.GameConfigIntValue("jigsaw_float_hint_strategy_1_time", 20);

    public JigsawFloatPropByOperationTimer()
    {
        JigsawItemMeta.EPointDown.Subscribe(OnOperation);
        JigsawItemMeta.EItemFinish.Subscribe(OnOperation);
    }

    public override void UpdateWhenRunPropTimer(Action<FloatPropLogicType> trigger)
    {
        if (IsRunning && CanCount && (DeltaTime += Clock.Delta) > _intervalShowTime) trigger(FloatPropLogicType.JigsawByOperation);
    }

    public override void DestroyTimer()
    {
        JigsawItemMeta.EPointDown.UnSubscribe(OnOperation);
        JigsawItemMeta.EItemFinish.UnSubscribe(OnOperation);
    }

    private void OnOperation(JigsawItemMeta piece) => DeltaTime = 0;
}

/// <summary>As the last hint is used. It needs a while to be ready again.</summary>
public sealed class JigsawFloatPropRunOutOfFixedTimer : FloatPropTimer
{
    private readonly int _showPossibility = QelXMaster.GameConfigIntValue("jigsaw_float_hint_strategy_2_chance");
    private readonly int _intervalShowTime = QelXMaster.GameConfigIntValue("jigsaw_float_hint_strategy_2_time", 20);

    /// <summary>Set while it is armed.</summary>
    private Action<FloatPropLogicType>? _timerTrigger;

    public JigsawFloatPropRunOutOfFixedTimer()
    {
        (IsRunning, DeltaTime) = (true, _intervalShowTime);
        PropCountUpdaterManager.Instance.PropCountUpdated += PropCountUpdated;
    }

    /// <summary>It counts from its last offer, not from the others'.</summary>
    public override void StartFloatPropShowTimer() { }

    public override void StopFloatPropShowTimer() { }

    public override void UpdateWhenRunPropTimer(Action<FloatPropLogicType> trigger)
    {
        if (!IsRunning || !CanCount || (DeltaTime += Clock.Delta) <= _intervalShowTime) return;
        (IsRunning, _timerTrigger) = (false, trigger);
    }

    public override void DestroyTimer() => PropCountUpdaterManager.Instance.PropCountUpdated -= PropCountUpdated;

    private void PropCountUpdated(PropCountUpdateModel change)
    {
        if (_timerTrigger is not { } trigger || PropCountUpdaterManager.Instance.GetLocalPropCount(PropType.Fixed) > 0) return;
        _timerTrigger = null;
        if (Dice.Random.Next(100) >= _showPossibility) return;
        (IsRunning, DeltaTime) = (true, 0);
        trigger(FloatPropLogicType.JigsawRunOutOfFixed);
    }
}
