using System.Globalization;

namespace QuietPieces.Game.Boot;

/// <summary>What has to be carried over once when a new version meets the data of an old one. A fresh install has nothing to carry.</summary>
public abstract class QelUpgradeHelper
{
    /// <summary>Part of the stored marks; it never changes.</summary>
    public abstract string GetIdentify();

    /// <summary>Only ever longer: what ran once never runs again.</summary>
    public abstract IReadOnlyList<Action> GetUpgradeActions();

    public virtual Action? GetPreUpgrade() => null;

    public virtual Action? GetPostUpgrade() => null;

    public void Upgrade()
    {
        string identify = GetIdentify(), done = "UpgradeVersion" + identify;
        if (!OncePerVersion(GetPreUpgrade(), identify + "Pre", "UpgradeHelper pre error")) return;
        var actions = GetUpgradeActions();
        for (int i = QelPreferences.GetInt(done); i < actions.Count && !QelFAppInfo.IsNewUserOnMainThread(); i++)
        {
            try
            {
                actions[i]();
            }
            catch (Exception e)
            {
                Report("UpgradeHelper error", e, new() { ["i"] = i.ToString(CultureInfo.InvariantCulture), ["Identify"] = identify });
                return;
            }

            QelPreferences.SetInt(done, i + 1);
        }

        QelPreferences.SetInt(done, actions.Count);
        OncePerVersion(GetPostUpgrade(), identify + "Post", "UpgradeHelper post error");
    }

    internal static void Report(string message, Exception e, Dictionary<string, string>? extra) =>
        QelLog.LogFatal(QelErrorDomain.HandledException, message, e, extra, FatalLevel.Normal);

    private bool OncePerVersion(Action? action, string key, string failure)
    {
        int version = QelAppCnfManager.GetInstance().Game_Version;
        try
        {
            if (QelPreferences.GetInt(key) != version) action?.Invoke();
        }
        catch (Exception e)
        {
            Report(failure, e, new() { ["Identify"] = GetIdentify() });
            return false;
        }

        QelPreferences.SetInt(key, version);
        return true;
    }
}

public sealed class QelUpgradeMgr : Singleton<QelUpgradeMgr>
{
    /// <summary>One that fails doesn't stop the others.</summary>
    public void StartUpgrade(IEnumerable<QelUpgradeHelper> helpers)
    {
        foreach (var helper in helpers)
        {
            try
            {
                helper.Upgrade();
            }
            catch (Exception e)
            {
                QelUpgradeHelper.Report("UpgradeMgr", e, null);
            }
        }
    }
}
