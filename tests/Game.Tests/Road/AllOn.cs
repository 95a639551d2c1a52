namespace QuietPieces.Game.Tests;

/// <summary>The game with every feature switched on, also those that ship switched off.</summary>
internal static class AllOn
{
    private static readonly (string Key, string Value)[] _settings =
    [
        ("zun_pre_dl_switch", "T"), ("zun_pre_dl_guide", "T"), ("jigsaw_survey_switch", "1"), ("color_push_request_thumbsup", "1"), ("thumbsup_service_url", "http://127.0.0.1:9/likes"), ("setting_rate_alert_switch", "T"), ("setting_rate_alert_times", "1"),
        ("setting_rate_alert_trigger_time", "4"), ("setting_rate_alert_android_url", "https://quiet-pieces.example/stars"),
    ];

    /// <summary>The first line of the game.</summary>
    public static void Start()
    {
        void Lay()
        {
            if (!QelXMaster.IsInitializeFinished) return;
            MonoHelper.Instance.MonoUpdate -= Lay;
            GalleryGame.Set("ad_initialization", "1");
            foreach (var (key, value) in _settings)
            {
                if (QelXMaster.GetRawMeta<ConfigGameRawMeta>(key) is null) QelXMaster.AddRows(new ConfigGameRawMeta { Key = key, Value = value });
                else GalleryGame.Set(key, value);
            }

            var chance = QelXMaster.GetRawMeta<ConfigUserGroupRawMeta>("jigsaw_bonus_pic_prob")!;
            (chance.GroupDefault, chance.GroupA, chance.GroupB) = ("100", "100", "100");
        }

        AppEntrance.Start();
        MonoHelper.Instance.MonoUpdate += Lay;
        PimLauncherEvent.RefreshGameModuleOver.Subscribe(static () => VisitorsRoom.Surveys());
    }
}
