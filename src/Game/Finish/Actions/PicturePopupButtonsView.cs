namespace QuietPieces.Game.Finish;

/// <summary>The row of round buttons below a finished picture.</summary>
public sealed class PicturePopupButtonsView : Component
{
    private const string Template = "Prefab/CorePlay/PicturePopup/PicturePopupActionButton";
    private const string Horizontal = "PicturePopupButtonsViewHorizontal";
    private const float Step = 0.0667f;
    private readonly List<PicturePopupActionButton> _buttons = [];

    public void InitData(IReadOnlyList<PicturePopupActionButtonModel> models, PictureMeta picture)
    {
        bool story = StoryModelControl.Instance.EnableShowStoryNoWaterMarkFinishPage && StoryModelControl.Instance.CheckIsStoryModelPicture(picture.GetID());
        int margin = PageStyle.GetSmallIconLayoutMargin(models.Count, picture.IsWallPaper, story);
        Owner.Get<HorizontalLayout>()!.Padding = new Edges(margin, 0, margin, 0);
        string template = story ? PicturePopupActionButton.StoryPath : Owner.Name == Horizontal ? PicturePopupActionButtonHorizontal.Path : Template;
        foreach (var model in models)
        {
            if (CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(template), Owner)?.Get<PicturePopupActionButton>() is not { } button) continue;
            button.SetLikeIcoSourceColor(Tokens.Ink);
            button.Init(model);
            _buttons.Add(button);
        }
    }

    /// <summary>As the pages of puzzles show them.</summary>
    public void SeBtnStyle(bool wellDone)
    {
        foreach (var button in _buttons) button.Restyle(wellDone);
    }

    /// <summary>One after another, from below.</summary>
    public void DoFadeInAnim()
    {
        SeBtnStyle(false);
        var sequence = new Sequence().Append(Transform.GetOrAddComponent<CanvasGroup>().FadeTo(1, 0.1f));
        for (int i = 0; i < _buttons.Count; i++)
        {
            var disc = _buttons[i].Owner.Children[0].Transform;
            float rest = disc.AnchoredPosition.Y;
            disc.AnchoredPosition -= new Vector2(0, 100);
            var group = _buttons[i].Transform.GetOrAddComponent<CanvasGroup>();
            group.Alpha = 0;
            sequence.Insert(i * Step, disc.MoveYTo(rest, 0.2f)).Insert(i * Step, group.FadeTo(1, 1.4667f));
        }

        sequence.BindTo(this);
    }
}
