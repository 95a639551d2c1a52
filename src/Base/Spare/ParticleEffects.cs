namespace QuietPieces.Base.Spare;

/// <summary>A burst of circles in colours around the drawn one.</summary>
public sealed class ParticleBoomCirclesEffect : ParticleController
{
    private SceneObject? _particles;

    public required LayerInfo[] layerInfos { get; init; }

    public (float Min, float Max) sRange { get; init; } = (0, 1);

    public (float Min, float Max) vRange { get; init; } = (0, 1);

    public override void Init(SceneObject? parent)
    {
        base.Init(parent);
        _particles = particlePrefab.Clone();
        foreach (var layer in layerInfos) Layer(_particles, layer.LayerName);
    }

    public override void Play(PlayParams playParams)
    {
        if (_particles is null) return;
        foreach (var layer in layerInfos)
        {
            var particles = Layer(_particles, layer.LayerName);
            var at = Vector2.Transform(playParams.WorldLocation, particles.Transform.WorldToLocal);
            float sum = layer.ColorInfos.Sum(static color => color.Weight);
            if (layer.ColorInfos.Length == 0) particles.Emit(layer.EmitCount, at);
            if (sum <= 0) continue;
            float alpha = particles.Style.ColorAtBirth(Dice.Random).A;
            foreach (var info in layer.ColorInfos)
                particles.Emit((int)(info.Weight / sum * layer.EmitCount), at, ColorOf(playParams.DrawColor, info).WithAlpha(alpha), Dice.Random.Next(99999));
        }
    }

    public override void Stop()
    {
        if (_particles is null) return;
        foreach (var layer in layerInfos) Layer(_particles, layer.LayerName).Clear();
    }

    public override void Destroy()
    {
        base.Destroy();
        _particles?.Destroy();
    }

    public Color ColorOf(Color drawn, ColorInfo info)
    {
        var (hue, s, v) = Hsv.Of(drawn);
        if (info.ApplyRange) (s, v) = (Math.Clamp(s, sRange.Min, sRange.Max), Math.Clamp(v, vRange.Min, vRange.Max));
        return new Hsv((hue + info.HueOffset + 360) % 360, s, v).ToColor();
    }

    public new sealed record LayerInfo(string LayerName, int EmitCount, params ColorInfo[] ColorInfos);

    public sealed record ColorInfo(float HueOffset, float Weight, bool ApplyRange = false);
}

/// <summary>Single particles, each in a colour of chance.</summary>
public sealed class ParticleDynamicColorEmit : ParticleController
{
    private Particles? _particle;

    public required (float HueOffset, float Weight)[] colorInfos { get; init; }

    public override void Init(SceneObject? parent)
    {
        base.Init(parent);
        _particle = particlePrefab.Clone().Get<Particles>();
    }

    public override void Play(PlayParams playParams)
    {
        if (_particle is null) return;
        var colors = colorInfos.Select(info => Hsv.Shift(playParams.DrawColor, info.HueOffset).WithAlpha(1)).ToArray();
        float[] weights = [.. colorInfos.Select(static info => info.Weight)];
        var at = Vector2.Transform(playParams.WorldLocation, _particle.Transform.WorldToLocal);
        for (int i = 0; i < playParams.EmitCount; i++) _particle.Emit(1, at, RandomUtils.WeightedChoice(colors, weights), speed: playParams.StartSpeed);
    }

    public override void Stop() => _particle?.Clear();

    public override void Destroy()
    {
        base.Destroy();
        _particle?.Owner.Destroy();
    }
}

/// <summary>Runs on and follows the point that is drawn.</summary>
public sealed class ParticleDynamicColorPlay : ParticleController
{
    private Particles? _particle;
    private bool _isPlaying;

    public required LayerInfo[] layerInfos { get; init; }

    public override void Init(SceneObject? parent)
    {
        base.Init(parent);
        _particle = particlePrefab.Clone().Get<Particles>();
    }

    public override void Play(PlayParams playParams)
    {
        if (_particle is null) return;
        if (!_isPlaying) _particle.Play();
        _isPlaying = true;
        _particle.Transform.Position = playParams.WorldLocation;
        Recolour(_particle.Owner, playParams.DrawColor, layerInfos);
    }

    /// <summary>What is out finishes its life.</summary>
    public override void Stop()
    {
        if (_isPlaying) _particle?.Stop();
        _isPlaying = false;
    }

    public override SceneObject? DebugGetParticle() => _particle?.Owner;

    public override void Destroy()
    {
        base.Destroy();
        _particle?.Owner.Destroy();
    }
}

/// <summary>One burst for each play. It goes by itself.</summary>
public sealed class ParticleDynamicColorBoom : ParticleController
{
    private SceneObject? _parent;

    public required LayerInfo[] layerInfos { get; init; }

    public override void Init(SceneObject? parent)
    {
        base.Init(parent);
        _parent = new SceneObject(particlePrefab.Name, parent);
    }

    public override void SetLocalScale(float scale)
    {
        if (_parent is not null) _parent.Transform.LocalScale = new Vector2(scale);
    }

    public override void Play(PlayParams playParams)
    {
        if (!_parent.Alive()) return;
        var burst = particlePrefab.Clone(_parent);
        burst.Transform.Position = playParams.WorldLocation;
        Recolour(burst, playParams.DrawColor, layerInfos);
        var particles = burst.Get<Particles>()!;
        particles.Stopped += burst.Destroy;
        particles.Play();
    }

    public override void Stop()
    {
        if (!_parent.Alive()) return;
        foreach (var burst in _parent.Children.ToArray()) burst.Destroy();
    }

    public override void Destroy()
    {
        base.Destroy();
        _parent?.Destroy();
    }
}
