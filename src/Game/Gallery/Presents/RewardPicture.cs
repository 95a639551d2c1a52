namespace QuietPieces.Game.Gallery;

/// <summary>Pictures that an advert unlocks. None is locked.</summary>
public sealed class RewardPicture : Singleton<RewardPicture>
{
    public void Init() { }

    public bool IsRewardPicture(string id) => false;
}
