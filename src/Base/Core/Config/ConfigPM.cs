namespace QuietPieces.Base.Core;

/// <summary>A few settings of the game's table, with their names and defaults in one place.</summary>
public static class ConfigPM
{
    public static class Switch
    {
        public static bool music_switch => QelXMaster.GameConfigBoolValue("music_switch");

        public static bool sound_switch => QelXMaster.GameConfigBoolValue("sound_switch");

        /// <summary>Whether a player chooses the number of pieces.</summary>
        public static bool jigsaw_optional_difficulty_switch => QelXMaster.GameConfigBoolValue("jigsaw_optional_difficulty_switch");

        public static bool pic_color_switch => QelXMaster.GameConfigBoolValue("setting_switch_show_color_pics");
    }

    public static class ParamInt
    {
        public static int jigsaw_optional_default_difficulty => QelXMaster.GameConfigIntValue("jigsaw_optional_default_difficulty", 64);
    }

    public static class ParamFloat
    {
        public static float sound_volume => QelXMaster.GameConfigFloatValue("sound_volume", 1);

        public static float music_volume => QelXMaster.GameConfigFloatValue("music_volume", 1);
    }
}
