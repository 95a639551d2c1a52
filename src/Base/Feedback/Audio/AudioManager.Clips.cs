/*
 * Names the clips by key and ties them to the motions that deliver them. Each table row pairs a
 * motion with the keys of its slots, and Store puts the clips that arrive into _audioClips, where
 * the playing methods look them up. LoadResidentResources triggers its motions itself, while
 * GetJigsawPreloadMotion only describes its motions and leaves the loading to the caller. Until a
 * motion's callback has run, its keys find no clip, and playing them makes no sound.
 */
namespace QuietPieces.Base.Feedback;

public sealed partial class AudioManager
{
    /// <summary>
    /// The value of each key is its own identifier, so renaming a constant changes the string as
    /// well. Callers should use the constants, odd spellings included, rather than type the text.
    /// Motion names in the tables are separate literals, even where they read the same as a key,
    /// and don't follow a rename.
    /// </summary>
    public const string zun_button_click_audio = nameof(zun_button_click_audio);
    public const string zun_tab_click_audio = nameof(zun_tab_click_audio);
    public const string zun_settings_toggle_audio = nameof(zun_settings_toggle_audio);
    public const string zun_toast_appear_audio = nameof(zun_toast_appear_audio);
    public const string zun_pic_complete_audio = nameof(zun_pic_complete_audio);
    public const string zun_thumbs_up_audio = nameof(zun_thumbs_up_audio);
    public const string zun_core_play_bgm_music = nameof(zun_core_play_bgm_music);
    public const string jigsaw_piece_together_audio = nameof(jigsaw_piece_together_audio);
    public const string jigsaw_piece_pick_audio = nameof(jigsaw_piece_pick_audio);
    public const string jigsaw_piece_drop_audio = nameof(jigsaw_piece_drop_audio);
    public const string jigsaw_piece_rotate_audio = nameof(jigsaw_piece_rotate_audio);
    public const string jigsaw_broder_complete_audio = nameof(jigsaw_broder_complete_audio);
    public const string jigsaw_area_complete_audio = nameof(jigsaw_area_complete_audio);
    public const string jigsaw_joint_correct2_audio = nameof(jigsaw_joint_correct2_audio);
    public const string jigsaw_joint_correct1_audio = nameof(jigsaw_joint_correct1_audio);
    public const string jigsaw_joint_correct0_audio = nameof(jigsaw_joint_correct0_audio);
    public const string jigsaw_edges_piece_click_audio = nameof(jigsaw_edges_piece_click_audio);
    public const string jigsaw_origin_pic_click_audio = nameof(jigsaw_origin_pic_click_audio);
    public const string jigsaw_diffcult_select_audio = nameof(jigsaw_diffcult_select_audio);
    public const string jigsaw_grid_fixed_audio = nameof(jigsaw_grid_fixed_audio);
    public const string jigsaw_complete_bonus_get = nameof(jigsaw_complete_bonus_get);
    public const string jigsaw_complete_bonus_gift_box_open = nameof(jigsaw_complete_bonus_gift_box_open);

    /// <summary>Each motion and the keys of its slots, in their order.</summary>
    private static readonly (string Motion, string[] Keys)[] ResidentMotions =
    [
        ("zun_main_audio", [zun_tab_click_audio, zun_settings_toggle_audio, zun_toast_appear_audio]),
        ("zun_finished_page_audio", [zun_pic_complete_audio, zun_thumbs_up_audio]),
        ("zun_button_click_audio", [zun_button_click_audio]),
        ("zun_core_play_bgm_music", [zun_core_play_bgm_music]),
        ("zun_jigsaw_wheel_audio", [jigsaw_diffcult_select_audio]),
        ("zun_jigsaw_grid_fixed_audio", [jigsaw_grid_fixed_audio]),
    ];

    /// <summary>
    /// The order of keys must match the order of the motion's objects. In
    /// zun_jigsaw_last_three_piece, slot 0 is jigsaw_joint_correct2_audio and slot 2 is
    /// jigsaw_joint_correct0_audio, so sorting the keys would swap the sounds.
    /// </summary>
    private static readonly (string Motion, string[] Keys)[] JigsawMotions =
    [
        ("zun_jigsaw_audio", [jigsaw_piece_together_audio, jigsaw_piece_pick_audio, jigsaw_piece_drop_audio, jigsaw_piece_rotate_audio]),
        ("zun_jigsaw_complete_audio", [jigsaw_broder_complete_audio, jigsaw_area_complete_audio]),
        ("zun_jigsaw_last_three_piece", [jigsaw_joint_correct2_audio, jigsaw_joint_correct1_audio, jigsaw_joint_correct0_audio]),
        ("zun_jigsaw_button_audio", [jigsaw_edges_piece_click_audio, jigsaw_origin_pic_click_audio]),
        ("zun_complete_bonus_get_audio", [jigsaw_complete_bonus_get]),
        ("zun_gift_box_open_audio", [jigsaw_complete_bonus_gift_box_open]),
    ];

    /// <summary>What every page may need at any time.</summary>
    public void LoadResidentResources()
    {
        // Each pass has its own keys variable, so a callback that comes late still stores under
        // the right keys.
        foreach (var (motion, keys) in ResidentMotions) MotionManager.Instance.MotionOccur(motion, null, model => Store(model, keys));
    }

    /// <summary>What a puzzle needs, for the group that loads before it opens.</summary>
    public List<MotionGroupItem> GetJigsawPreloadMotion() =>
        [.. JigsawMotions.Select(m => new MotionGroupItem { MotionName = m.Motion, MotionCallback = model => Store(model, m.Keys) })];

    /// <summary>
    /// Runs through the keys, not the objects, so objects beyond the last key are ignored.
    /// </summary>
    private void Store(MotionReturnModel model, string[] keys)
    {
        for (int i = 0; i < keys.Length; i++)
        {
            // A slot without a usable clip also drops what an earlier load stored there.
            // CheckIsHaveClipByKey then says no, instead of an old clip playing on under that key.
            if (MotionManager.ResourceFormat<AudioClip>(model.Objects, i) is { } clip) _audioClips[keys[i]] = clip;
            else _audioClips.Remove(keys[i]);
        }
    }
}
