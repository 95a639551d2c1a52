/*
 * Puts the abilities of the text labels on one page to be judged by eye. Build makes a grid with a
 * card per language, then a gradient, an underlined text and two cards that move. ShowTyping
 * changes how many glyphs are shown, and ShowFit changes the width of a box and the font size with
 * it. Both tweens are bound to their card, as they go on repeating.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>Tags, wrapping, fitting, typing, a gradient and an underline; languages of every script that ships.</summary>
public sealed class TextRoom : Room
{
    private static readonly (string Language, string Text)[] Languages =
    [
        ("English", "Every piece finds its place, <b>sooner</b> or <color=#E9694A>later</color>: <i>no hurry</i>."),
        ("Deutsch", "Jedes Teil findet früher oder später seinen Platz. Größe: 36 Puzzleteile."),
        ("Русский", "Каждая деталь рано или поздно найдёт своё место."),
        ("Tiếng Việt", "Mỗi mảnh ghép sớm muộn gì cũng tìm được chỗ của mình."),
        ("ไทย", "ชิ้นส่วนทุกชิ้นจะพบที่ของมันไม่ช้าก็เร็ว ที่นี่เงียบสงบ"),
        ("日本語", "どのピースも、いつか自分の場所を見つけます。静かな時間を。"),
        ("简体中文", "每一块拼图迟早都会找到自己的位置。享受安静的时光。"),
        ("한국어", "모든 조각은 언젠가 제자리를 찾습니다. <i>조용한 시간</i>을 보내세요."),
    ];

    public override void Build(SceneObject page)
    {
        // Added only if there is none yet, and before the first words are made.
        if (MgrFont.ins is null) page.Add<MgrFont>();
        for (int i = 0; i < Languages.Length; i++)
        {
            // Two cards to a row, 36 apart. Index 3 stands at 60 + 726 = 786 from the left and 30
            // + 320 = 350 from the top.
            var card = page.Box(Languages[i].Language, 690, 290, Tokens.Card, 56).At(Anchor.TopLeft, 60 + i % 2 * 726, -30 - i / 2 * 320);
            card.Words(Languages[i].Language, 32, Tokens.Soft, Anchor.Left).Size(600, 44).At(Anchor.TopLeft, 44, -30);
            // The text starts 92 below the card's top, under the name that ends at 30 + 44 = 74.
            card.Words(Languages[i].Text, 42, align: Anchor.TopLeft).Stretch(new Edges(44, 24, 44, 92)).Get<Label>()!.Wrap = true;
        }

        // The fourth row of cards ends at 30 + 3 × 320 + 290 = 1280, so this starts 50 below it.
        var gradient = page.Words("Well done", 120).Size(700, 170).At(Anchor.TopLeft, 60, -1330).Get<Label>()!;
        (gradient.Top, gradient.Bottom) = (Tokens.Gold, Tokens.Coral);
        page.Words("Terms of service", 44, Tokens.Teal).Size(600, 70).At(Anchor.TopLeft, 836, -1380).Get<Label>()!.Underline = true;
        ShowTyping(page.Box("Typing", 690, 260, Tokens.Card, 56).At(Anchor.TopLeft, 60, -1540));
        ShowFit(page.Box("Fitting", 690, 260, Tokens.Card, 56).At(Anchor.TopLeft, 786, -1540));
    }

    private static void ShowTyping(SceneObject card)
    {
        var label = card.Words("One character after the other.", 42, align: Anchor.TopLeft).Stretch(Edges.All(44)).Get<Label>()!;
        label.Wrap = true;
        float shown = 0;
        // The variable keeps the fraction and the label gets the whole number below it, so 7.9
        // shows 7 glyphs. Were the rounded value kept instead, the tween's getter would lose its
        // exact place.
        Tween.To(() => shown, value => label.ShownGlyphs = (int)(shown = value), label.Text.Length, 2.4f).Ease(Ease.Linear).Loops(-1, Loop.PingPong).BindTo(card);
    }

    /// <summary>The same words in a box that breathes.</summary>
    private static void ShowFit(SceneObject card)
    {
        var box = card.Box("Box", 560, 170, Tokens.Line).At(Anchor.Center);
        var label = box.Words("Words that always fit", 60).Stretch(Edges.All(12)).Get<Label>()!;
        float width = 560;
        Tween.To(() => width, value =>
        {
            box.Size(width = value, 170);
            // 24 is the inset of 12 on both sides. A width of 560 gives 60 × 536 / 620, about 52,
            // and 240 gives about 21, so the limits of 18 and 60 aren't reached between them.
            label.FontSize = Math.Clamp(60 * (value - 24) / 620, 18, 60);
        }, 240, 2).Ease(Ease.InOutSine).Loops(-1, Loop.PingPong).BindTo(card);
    }
}
