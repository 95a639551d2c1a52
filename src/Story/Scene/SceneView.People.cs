namespace QuietPieces.Story;

public sealed partial class SceneView
{
    private const string AtRest = "dongzuo1";
    private const string Glad = "dongzuo2";
    private const string Cheer = "dongzuo3";
    private const string Dance = "dongzuo4";
    private const string CleanSuit = "suit-clean";

    /// <summary>A person who is glad for less than their whole pose.</summary>
    private const float ShortGladSeconds = 0.8f;

    /// <summary>Everybody answers a repair; after the last one they go on celebrating.</summary>
    public void PlayRoleReactionOnItemFix(Action? complete)
    {
        if (_scene.Finished()) ToRoleHappyState(complete);
        else PlayMainRoleHappyBriefly(complete);
    }

    public void PlayMainRoleHappyBriefly(Action? finishCallback)
    {
        FireEvent(SceneEvent.PeopleHappy, 0);
        var done = new Once(finishCallback);
        bool dressedUp = IsRoleDressUp();
        foreach (var role in _mainRole)
        {
            (string trigger, string? loop) = (Glad, AtRest);
            if (dressedUp && RoleHasAnimation(role, Cheer))
            {
                Wear(role, CleanSuit);
                (trigger, loop) = (Cheer, RoleHasAnimation(role, Dance) ? Dance : null);
            }

            React(role, trigger, loop, done);
        }

        if (_mainRole.Count == 0) done.Run();
    }

    public void ToRoleHappyState(Action? finishAction)
    {
        var done = new Once(finishAction);
        foreach (var role in _mainRole)
        {
            Wear(role, CleanSuit);
            bool cheers = RoleHasAnimation(role, Cheer);
            React(role, cheers ? Cheer : Glad, RoleHasAnimation(role, Dance) ? Dance : null, done, cheers ? 0 : ShortGladSeconds);
        }

        if (_mainRole.Count == 0) done.Run();
    }

    public void PlayMainRoleAnim()
    {
        foreach (var role in _mainRole) role.Play(AtRest, loop: true);
        if (IsRoleDressUp()) ToRoleHappyState(null);
    }

    /// <summary>Only what moves by itself rests; a repair or a talk that waits isn't held up.</summary>
    public void Rest(bool still)
    {
        SetSkeletonGraphicFreeze(still || _isInResumeGame);
        foreach (var view in _itemViews)
        {
            if (!view.IsParticle || !view.TargetObject.ActiveInScene || view.TargetObject.Get<Particles>() is not { } particles) continue;
            if (still) particles.Pause();
            else particles.Play();
        }
    }

    public static bool RoleHasAnimation(Puppet role, string name) => role.HasPose(name);

    /// <summary>Who wears festive clothes speaks in them.</summary>
    public bool IsFestive => _scene.Finished() || IsRoleDressUp();

    public bool IsRoleDressUp() => _scene.Components.Exists(static a => a.RepairAnimType == RepairAnimDressUp && a.IsFinish);

    private static void Wear(Puppet role, string skin) => role.Skin = skin;

    /// <summary>One pose, then another without end. People without the pose have answered already.</summary>
    private static void React(Puppet role, string trigger, string? loop, Once done, float seconds = 0)
    {
        // People who can't be seen aren't waited for.
        if (!role.Owner.ActiveInScene || !role.Play(trigger, loop: false))
        {
            done.Run();
            return;
        }

        if (seconds > 0) Later.After(seconds, () => Ended(trigger), role.Owner);
        else role.PoseEnded += Ended;

        void Ended(string pose)
        {
            role.PoseEnded -= Ended;
            MainStoryLog.Log("Spine end " + pose);
            if (pose == trigger && loop is not null) role.Play(loop, loop: true);
            done.Run();
        }
    }

    /// <summary>The first of several to end counts.</summary>
    private sealed class Once(Action? action)
    {
        private Action? _action = action;

        public void Run()
        {
            var now = _action;
            _action = null;
            now?.Invoke();
        }
    }
}
