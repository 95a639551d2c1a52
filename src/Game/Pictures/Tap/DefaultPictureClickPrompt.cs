namespace QuietPieces.Game.Pictures;

public sealed class DefaultPictureClickPrompt : IPictureClickPrompt
{
    public void PromptNoWifi() { }

    public void PromptPicNotReady() { }

    public void PromptPicNotFound() { }
}
