namespace QuietPieces.Game.Tests;

public class ClickTests
{
    [Fact]
    public void ClicksThatCannotBeMeantAreRefused()
    {
        using var game = new HeadlessHost(new());
        UiScene.Find().With<Raycaster>();
        var clicked = new List<string>();
        foreach (string name in new[] { "One", "Two" })
        {
            var button = UiScene.Find().Child(name).Size(200, 100).At(name == "One" ? Anchor.Left : Anchor.Right).With<Image>();
            MgrInput.Get(button).onClick = go => clicked.Add(go.Name);
        }

        void Click(string name)
        {
            // Press, a frame, release: 50 ms.
            game.Click("**/" + name);
        }

        game.Run(1);
        Click("One");
        Click("Two");
        Click("One");
        Assert.Equal(["One", "One"], clicked);
        game.Run(60);
        Click("Two");
        Assert.Equal(3, clicked.Count);
        game.Run(1);
        game.WorkMs = 150;
        Click("One");
        Assert.Equal(3, clicked.Count);
    }

    /// <summary>It shrinks under the pointer, and would flee from one on its edge for ever.</summary>
    [Fact]
    public void APictureStandsUnderAPointerOnItsEdge()
    {
        using var game = new HeadlessHost(new());
        var picture = UiScene.Find().With<Raycaster>().Child("Picture").Size(400, 400).With<Empty4Raycast>().With<PressLook>(static p => p.Hovered = 0.98f);
        game.Run(0.1f);
        foreach (var (x, scale) in new[] { (198, 1), (100, 0.98f) })
        {
            game.MoveTo(new Vector2(10, 10));
            game.MoveTo(Screen.ToScreen(Vector2.Transform(new Vector2(x, 0), picture.Transform.LocalToWorld)));
            game.Run(0.5f);
            int version = Changes.Version;
            game.Run(0.5f);
            Assert.Equal((version, scale), (Changes.Version, picture.Transform.LocalScale.X));
        }
    }

    /// <summary>Such as the button of a card that leads to another tab.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatGrewBelowThePointerIsAsBeforeWhenItsPageComesBack(bool isDestroyed)
    {
        using var game = new HeadlessHost(new());
        var page = UiScene.Find().With<Raycaster>().Child("Page").Stretch();
        var button = page.Child("Button").Size(400, 400).With<Empty4Raycast>();
        var icon = button.Child("Icon").Transform;
        MgrInput.Get(button).GrowsBelowPointer(icon);
        game.MoveTo(button);
        game.Run(0.5f);
        Assert.Equal(1.06f, icon.LocalScale.X);
        if (isDestroyed) page.Destroy();
        else page.Active = false;
        game.MoveTo(new Vector2(10, 10));
        game.Run(0.5f);
        if (isDestroyed) return;
        page.Active = true;
        game.Run(0.5f);
        Assert.Equal(1, icon.LocalScale.X);
    }

    /// <summary>It gives way while it is pressed, and the hand may be quick or slow.</summary>
    [Theory]
    [InlineData("button")]
    [InlineData("main button")]
    [InlineData("card")]
    public void AButtonTakesClicksOnItsEdge(string kind)
    {
        using var game = new HeadlessHost(new());
        var button = UiScene.Find().With<Raycaster>().Child("Button").Size(400, 148).With<Image>();
        if (kind == "card") button.With<TodayTouchZoom>();
        else button.With<PressLook>(p => p.Face = kind == "main button" ? button.Child("Face").Transform : null);
        int clicks = 0;
        MgrInput.Get(button).onClick = _ => clicks++;
        var missed = new List<(int X, int Frames)>();
        foreach (int x in new[] { -199, 100, 191, 199 })
        {
            Vector2 Place() => Screen.ToScreen(Vector2.Transform(new Vector2(x, 0), button.Transform.LocalToWorld));
            for (int frames = 0; frames < 20; frames++)
            {
                game.MoveTo(Place());
                game.Run(0.3f);
                int before = clicks;
                game.Press(Place());
                for (int i = 0; i < frames; i++) game.Step();
                game.Release();
                if (clicks == before) missed.Add((x, frames));
                game.MoveTo(new Vector2(10, 10));
                game.Run(0.3f);
            }
        }

        Assert.Equal([], missed);
    }

    [Fact]
    public void PressingARunningListStopsItAndClicksNothing()
    {
        using var game = new HeadlessHost(new());
        var root = UiScene.Find().With<Raycaster>();
        var list = root.Child("List").Stretch().With<Image>(i => i.Color = Color.Clear);
        var content = list.Child("Content").Size(1000, 9000).At(Anchor.Top);
        list.With<ScrollRectFaster>(s => (s.Content, s.Horizontal) = (content.Transform, false));
        int clicks = 0;
        for (int i = 0; i < 30; i++) MgrInput.Get(content.Child("Row" + i).Size(1000, 290).At(Anchor.Top, 0, -300 * i).With<Image>()).onClick = _ => clicks++;
        game.Run(0.1f);
        game.Drag(new Vector2(768, 400), new Vector2(768, 1700), 0.15f);
        game.Run(0.1f);
        Assert.True(list.Get<ScrollRectFaster>()!.Velocity.Y > 100);
        game.Click(new Vector2(768, 1000));
        float stands = content.Transform.AnchoredPosition.Y;
        game.Run(0.5f);
        Assert.Equal((0, stands), (clicks, content.Transform.AnchoredPosition.Y));
        game.Click(new Vector2(768, 1000));
        Assert.Equal(1, clicks);
    }
}
