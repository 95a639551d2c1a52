namespace QuietPieces.Base.Feedback;

/// <summary>Plays one pattern and goes back to its pool.</summary>
public sealed class VibrationPlayerWorker : RecyclableMono
{
    private Action<int>? _finished;

    /// <summary>-1 when idle.</summary>
    public int token { get; private set; } = -1;

    public VibrationObject? vibrationObject { get; private set; }

    public override void OnRecyclableCreate() => Owner.Active = true;

    public override void OnRecyclableFetched() => Owner.Active = true;

    public override void OnRecyclableRecycled() => this.StopRoutines();

    public override void OnRecyclableDestroy() => this.StopRoutines();

    /// <summary>All delays count from the beginning of the pattern.</summary>
    public void PlayVibrations(int number, VibrationObject pattern, Action<int> finished)
    {
        QelLog.LogTrace("Play vibration effects " + pattern.vibrationName);
        this.StopRoutines();
        (token, vibrationObject, _finished) = (number, pattern, finished);
        if (pattern.vibrations.Count == 0)
        {
            StopAction();
            return;
        }

        float longest = 0;
        foreach (var step in pattern.vibrations)
        {
            longest = MathF.Max(longest, step.delay);
            this.StartRoutine(Vibrate(step));
        }

        this.StartRoutine(EndAfter(longest));
    }

    /// <summary>Steps that haven't come yet never will.</summary>
    public void StopVibration()
    {
        this.StopRoutines();
        StopAction();
    }

    private static IEnumerator<Wait?> Vibrate(Vibration step)
    {
        yield return Wait.Seconds(step.delay);
        VibrationGenerator.PlayVibration(step.vibrationType);
    }

    private IEnumerator<Wait?> EndAfter(float seconds)
    {
        yield return Wait.Seconds(seconds);
        yield return null;
        StopAction();
    }

    private void StopAction()
    {
        if (vibrationObject is null) return;
        QelLog.LogTrace("stop vibration effect " + vibrationObject.vibrationName);
        _finished?.Invoke(token);
        (vibrationObject, _finished, token) = (null, null, -1);
        RecyclableManager.Instance.RecycleObject(VibrationPlayer.PoolName, Owner);
    }
}
