namespace QuietPieces.Game.Ads;

public sealed partial class VantorAdUtil
{
    /// <summary>Turns the outcome into yes or no, and says why there is no reward.</summary>
    public sealed class VantorAdRewardShowListener(Action<bool> rewardCallback) : QelAdRewardShowListener
    {
        public void OnRewardNotReady()
        {
            AnswerNo();
            ShowTips(200001, "Oops! AD is not available, please try again later.");
        }

        public void OnRewardedReceived() => rewardCallback(true);

        public void OnRewardCloseBeforeRewarded()
        {
            AnswerNo();
            ShowTips(200003, "Uh-oh! You closed the reward window before collecting your award.");
        }

        /// <summary>Without a word: a card is on the screen already.</summary>
        internal void AnswerNo() => rewardCallback(false);

        private static void ShowTips(int languageID, string defaultValue)
        {
            if (QelXMaster.GameConfigBoolValue("zun_reward_ad_no_reward_toast_switch", true))
            {
                MgrToast.ShowToast<ToastUIDrawingTips02>(new BaseDataToast(languageID, defaultValue));
            }
        }
    }
}
