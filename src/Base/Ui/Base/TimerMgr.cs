using System.Globalization;

namespace QuietPieces.Base.Ui;

/// <summary>Delays and repeating timers, in game time.</summary>
public sealed class TimerMgr : SingleMono<TimerMgr>
{
    private static readonly Dictionary<int, SceneObject> m_repeaters = [];
    private static int m_id;

    static TimerMgr() => Statics.OnReset(static () =>
    {
        m_repeaters.Clear();
        m_id = 0;
    });

    public static void Delay(float time, Action? callback) => instance.StartRoutine(After(time, callback));

    /// <summary>Calls back so many times, the first one after the begin time. The answer stops it.</summary>
    public static int Repeat(float interval, Action? callback, int times, float beginTime = 0)
    {
        m_id = m_id == int.MaxValue ? 0 : m_id + 1;
        var timer = new SceneObject(m_id.ToString(CultureInfo.InvariantCulture), instance.Owner).Add<Repeater>();
        (timer.id, timer.interval, timer.callback, timer.times, timer.beginTime) = (m_id, MathF.Abs(interval), callback, Math.Abs(times), MathF.Abs(beginTime));
        m_repeaters[m_id] = timer.Owner;
        return m_id;
    }

    /// <summary>-1 stops all of them.</summary>
    public static void StopRepeat(int id)
    {
        if (id == -1)
        {
            foreach (var timer in m_repeaters.Values) timer.Destroy();
            m_repeaters.Clear();
        }
        else if (m_repeaters.Remove(id, out var timer))
        {
            timer.Destroy();
        }
    }

    private static IEnumerator<Wait?> After(float time, Action? callback)
    {
        yield return Wait.Seconds(time);
        callback?.Invoke();
    }

    public sealed class Repeater : Component
    {
        public int id;
        public float interval;
        public Action? callback;
        public int times;
        public float beginTime;

        protected override void OnFirstFrame() => this.StartRoutine(Run());

        private IEnumerator<Wait?> Run()
        {
            if (beginTime > 0) yield return Wait.Seconds(beginTime);
            while (times > 0)
            {
                times--;
                callback?.Invoke();
                yield return Wait.Seconds(interval);
            }

            StopRepeat(id);
        }
    }
}
