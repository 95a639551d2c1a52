using System.Globalization;

namespace QuietPieces.Game.Props;

// New hints: a label says how many, each takes a turn of its own and flies home, and the count grows as they land.
public sealed partial class FixedPropView
{
    private const int AbovePage = 25;
    private const string Arrived = "Get_PropHighLight";
    private int _arriving;

    public void PlayGetNewAnimation(int count, Action? finished)
    {
        int shown = _propCount;
        _propCount += count;
        _arriving++;
        _isClickable = false;
        PropHelper.AddHighlight(Owner, AbovePage);
        // They come from the middle of the page.
        var (start, final) = (Vector2.Transform(prop.LocalPosition, Transform.WorldToLocal), prop.LocalPosition);
        MotionManager.Instance.MotionOccur("zun_get_tools_number_show", _abortController, model => ShowGetCount(model, count, start));
        MotionManager.Instance.MotionOccur("zun_get_tools_show", _abortController, flight => MotionManager.Instance.MotionOccur("zun_get_tools_manual_feedback", _abortController, landing =>
        {
            if (MotionManager.ResourceFormat<Clip>(landing.Objects, 0) is { } clip) foregroundAnimation.Add(clip, Arrived);
            for (int i = 0; i < count; i++)
            {
                Fly(flight, new PropGettingNewAnimModel(i, count, start, final), () =>
                {
                    scrollTextView.PlayScrollAnimation(++shown, ScrollSeconds);
                    Land(landing);
                });
            }

            float length = MotionManager.ResourceFormat<Clip>(flight.Objects, 1)?.Length ?? 0;
            Later.After(MathF.Max(0, length * 1.1f + PropGettingNewAnimModel.LongestDelay(count)), () => End(finished), Owner);
        }));
    }

    private void End(Action? finished)
    {
        if (--_arriving == 0) PropHelper.RemoveHighlight(Owner);
        EnableClick();
        finished?.Invoke();
    }

    private void ShowGetCount(MotionReturnModel model, int count, Vector2 place)
    {
        if (MotionManager.ResourceFormat<Clip>(model.Objects, 1) is not { } clip || CanvasController.InstantiateGameObject(MotionManager.ResourceFormat<SceneObject>(model.Objects, 0), Owner) is not { } label) return;
        label.Transform.LocalPosition = place;
        label.Find("Text")!.Get<Label>()!.Text = "+" + count.ToString(CultureInfo.InvariantCulture);
        Play(label, clip, "Get_Count", "GetCountFinished", label.Destroy);
    }

    private void Fly(MotionReturnModel motion, PropGettingNewAnimModel way, Action landed)
    {
        if (CanvasController.InstantiateGameObject(MotionManager.ResourceFormat<SceneObject>(motion.Objects, 0), Owner) is not { } hint)
        {
            landed();
            return;
        }

        // Home lies behind the bulb.
        hint.SiblingIndex = foreground.Owner.SiblingIndex;
        var (rect, clip, sound) = (hint.Transform, MotionManager.ResourceFormat<Clip>(motion.Objects, 1), MotionManager.ResourceFormat<AudioClip>(motion.Objects, 2));
        rect.LocalPosition = way.StartPoint;
        hint.Active = false;
        Later.After(way.AnimDelay, () =>
        {
            hint.Active = true;
            if (clip is not null) Play(hint, clip, "Get_PropNew", "GetPropNewFinished", null);
            new Sequence()
                .Append(rect.MoveTo(way.TurnPoint, 0.367f).Ease(Ease.OutQuart))
                .Interval(0.333f)
                .Append(rect.PathTo(way.PathHome(), 0.783f).Ease(Ease.InOutCubic))
                .CallAt(1.4f, landed)
                .OnComplete(() =>
                {
                    AudioManager.Instance.PlaySound(sound);
                    hint.Destroy();
                })
                .BindTo(hint);
        }, Owner);
    }

    private void Land(MotionReturnModel motion)
    {
        if (_canShowEffect) CanvasController.InstantiateGameObject(MotionManager.ResourceFormat<SceneObject>(motion.Objects, 1), tapFixBack.Owner)?.Get<Particles>()?.Play();
        foregroundAnimation.Play(Arrived);
    }

    private static void Play(SceneObject o, Clip clip, string name, string end, Action? ended) => o.With<ClipPlayer>(player =>
    {
        player.Add(clip, name);
        if (ended is not null) player.On(end, ended);
        player.Play(name);
    });
}
