namespace QuietPieces.Story;

/// <summary>A person made of pictures, who moves from pose to pose and never jumps. All people of a sheet are one draw.</summary>
public sealed partial class Puppet : RawImage
{
    public const string FestiveSkin = "suit-clean";

    /// <summary>From where a person is to where the next pose wants them.</summary>
    private const float FlowSeconds = 0.25f;

    [Setting] private PuppetPerson _person = new();
    [Setting] private SpriteAtlas? _sheet;
    [Setting] private string _startingPose = "";
    [Derived] private Joint[]? _joints;
    private PuppetPose? _pose;
    private string _poseName = "", _skin = "";
    private float _time, _flow = 1, _waited;
    private bool _loops, _told;

    /// <summary>A pose that plays once is over; with its name.</summary>
    public event Action<string>? PoseEnded;

    /// <summary>A named moment of a pose has come.</summary>
    public event Action<string>? MomentCame;

    /// <summary>Played as soon as the puppet wakes.</summary>
    public string StartingPose
    {
        get => _startingPose;
        set
        {
            _startingPose = value;
            if (_joints is not null) Play(value);
        }
    }

    /// <summary>1 is the usual speed, 0 stands still.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Stands still, whatever the speed.</summary>
    public bool Freeze { get; set; }

    /// <summary>"suit-clean" is the festive dress; everything else the usual one.</summary>
    public string Skin
    {
        get => _skin;
        set
        {
            if (_skin == value) return;
            _skin = value;
            MarkDirty();
        }
    }

    /// <summary>For templates.</summary>
    public void Set(PuppetPerson person, SpriteAtlas sheet, string startingPose)
    {
        (_person, _sheet, _startingPose) = (person, sheet, startingPose);
        Texture = sheet.All.Count > 0 ? sheet.All[0].Texture : null;
    }

    public bool HasPose(string name) => _person.Poses.ContainsKey(name);

    /// <summary>
    /// Once or again and again, as the pose is meant or as it is asked for. False: there is no such pose, and nothing changes.
    /// </summary>
    public bool Play(string name, bool? loop = null)
    {
        if (!_person.Poses.TryGetValue(name, out var pose)) return false;
        foreach (ref var joint in Joints.AsSpan())
        {
            joint.From = joint.Now;
            joint.Keys = pose.Keys.GetValueOrDefault(joint.Part.Name) ?? [];
        }

        // The first pose has nothing to flow from.
        _flow = _pose is null ? 1 : 0;
        (_pose, _poseName, _loops) = (pose, name, loop ?? pose.Loop);
        (_time, _waited, _told) = (0, 0, false);
        Show();
        return true;
    }

    /// <summary>The first picture of its pose, at once.</summary>
    public void Rewind()
    {
        (_time, _flow, _told) = (0, 1, false);
        Show();
    }

    protected override void OnAwake()
    {
        if (_pose is null) Play(_startingPose);
    }

    protected override void OnFrame()
    {
        if (Freeze || TimeScale <= 0 || _pose is not { } pose) return;
        _waited += Clock.Delta * TimeScale;
        // More can't be seen of a person who only breathes.
        if (_loops && _flow >= 1 && !SceneRest.IsBeat) return;
        float step = _waited, before = _time;
        _waited = 0;
        _time += step;
        _flow = MathF.Min(1, _flow + step / FlowSeconds);
        if (_told) return;
        Show();
        TellMoments(pose, before, _time);
        // A listener to a moment may have begun another pose.
        if (_pose != pose || _time < pose.Seconds) return;
        if (_loops)
        {
            _time = pose.Seconds > 0 ? _time % pose.Seconds : 0;
            TellMoments(pose, -1, _time);
        }
        else
        {
            _told = true;
            PoseEnded?.Invoke(_poseName);
        }
    }

    private void TellMoments(PuppetPose pose, float after, float until)
    {
        foreach (var moment in pose.Moments)
        {
            if (moment.Time > after && moment.Time <= until && _pose == pose) MomentCame?.Invoke(moment.Name);
        }
    }
}
