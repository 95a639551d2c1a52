namespace QuietPieces.Base.Tables;

/// <summary>The names are what handlers hear.</summary>
public enum UserActionType
{
    none = 0,
    get_manual_coins = 1,
    get_float_coins = 2,
    get_process_gift = 3,
    get_pic_end = 4,
    get_pic_end_reward = 5,
    get_pic_end_star = 6,
    get_pic_complete = 7,
    use_hint = 8,
    use_bomb = 9,
    use_magic_pen = 10,
    buy_picture = 11,
    pic_complete = 12,
    pen_complete = 13,
    piece_complete = 14,
    thumb_up = 15,
    pic_save = 16,
    pic_share = 17,
    remove_watermark = 18,
    internal_get_coin = 19,
    internal_get_exp = 20,
    finish_task = 21,
    daily_bonus = 22,
    init_coins = 23,
    init_exp = 24,
}
