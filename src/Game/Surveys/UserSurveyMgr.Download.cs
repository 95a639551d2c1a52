namespace QuietPieces.Game.Surveys;

// One survey after the other: its file, the basic one, and the pictures of both.
public sealed partial class UserSurveyMgr
{
    private const float LongestWait = 10;
    private const int AtOnce = 5;
    private bool _isLoading;

    public void DownloadData(string surveyNumber)
    {
        if (!IsOn || _isLoading || !SurveyFiles.IsNumber(surveyNumber)) return;
        _isLoading = true;
        SaveCurrentSurveyStatus(surveyNumber, UserSurveyStatus.LoadingData);
        // Waiting callers hear of it then. The download itself goes on.
        AsyncDownloadTimeout(() =>
        {
            if (GetCurrentSurveyStatus(surveyNumber) < UserSurveyStatus.FinishLoadData) SaveCurrentSurveyStatus(surveyNumber,
                UserSurveyStatus.LoadDataFail);
        });
        DownLoadSurveyJson(BasicSurvey, hasBasic =>
        {
            if (!hasBasic) End(false);
            else DownLoadSurveyJson(surveyNumber, hasOwn =>
            {
                if (!hasOwn) End(false);
                else DownLoadAllImgs([.. GetUnFinishedBasicQuestionList(false), .. GetQuestionMetas(surveyNumber, false, false, false)],
                    End);
            });
        });

        void End(bool isWhole)
        {
            _isLoading = false;
            SaveCurrentSurveyStatus(surveyNumber, isWhole ? UserSurveyStatus.FinishLoadData : UserSurveyStatus.LoadDataFail);
        }
    }

    public static void AsyncDownloadTimeout(Action action) => MainThread.PostAfter(LongestWait, action);

    /// <summary>A file that is there is fetched again only if it can't be read.</summary>
    /// <param name="isFolder">Other addresses may end in the middle of a name.</param>
    public void DownLoadSurveyJson(string surveyNumber, Action<bool> done, bool isFolder = false)
    {
        bool CanBeRead() => SurveyFiles.Read(surveyNumber, _currentLanguage) is not null;
        if (CanBeRead() || !SurveyFiles.IsNumber(surveyNumber))
        {
            done(SurveyFiles.IsNumber(surveyNumber));
            return;
        }

        string file = SurveyFiles.PathOf(surveyNumber);
        // A file that is there stands for its address.
        QelFileUtil.DeleteFile(file);
        var downloader = new QelFileDownloader();
        downloader.SetUrl($"{(isFolder ? _surveyDownloadBaseUrl.TrimEnd('/') + "/" : _surveyDownloadBaseUrl)}{surveyNumber}.json", file);
        downloader.successCallbacks = _ => done(CanBeRead());
        downloader.failCallbacks = (_, _) => done(false);
        downloader.Start();
    }

    /// <summary>A picture that arrived broken goes, and the next try fetches it again. Until one of them can be seen there is nothing to choose.</summary>
    internal void DownLoadAllImgs(List<UserSurveyQuestionMeta> questions, Action<bool> done)
    {
        string[] pictures = [.. questions.SelectMany(SurveyFiles.PicturesOf).Distinct()];
        if (pictures.Length == 0)
        {
            done(true);
            return;
        }

        var queue = new QelDownloadQueue();
        queue.SetMaxConcurrent(AtOnce);
        foreach (string picture in pictures) queue.Add(_surveyImageUrl + picture, SurveyFiles.PathOfPicture(picture));
        queue.queueFinished += (_, finished) => End(finished.All(static item => item.State == DownloaderState.Success)).Forget();
        queue.Resume();

        async Task End(bool allCame)
        {
            await Background.Run(() => Array.ForEach(pictures, SurveyFiles.ForgetIfBroken));
            done(allCame && questions.TrueForAll(SurveyFiles.CanBeAnswered));
        }
    }
}
