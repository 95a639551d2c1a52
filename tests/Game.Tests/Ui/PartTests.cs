namespace QuietPieces.Game.Tests;

public sealed class PartTests : IDisposable
{
    private readonly HeadlessHost _game = new(new());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void WhatIsMissingIsSaidByName()
    {
        var page = new SceneObject("Page");
        page.Child("Top").Child("BtnClose").Shape(Color.White).With(out Image close);
        Assert.Same(close, page.Part<Image>("Top/BtnClose"));
        Assert.Same(close.Transform, page.Part<RectTransform>("Top/BtnClose"));
        string Missing<T>(string path) where T : class => Assert.Throws<InvalidOperationException>(() => page.Part<T>(path)).Message;
        Assert.Equal("/Page has no \"Top/BtnBack\"; in Top lie BtnClose", Missing<Image>("Top/BtnBack"));
        Assert.Equal("/Page/Top/BtnClose has no Label", Missing<Label>("Top/BtnClose"));
        Assert.False(close.RaycastTarget);
    }
}
