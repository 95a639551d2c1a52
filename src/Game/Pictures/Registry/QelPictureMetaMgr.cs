using SQLite;

namespace QuietPieces.Game.Pictures;

/// <summary>All pictures by id, one object each. New tables keep the objects of shown pictures, so every page keeps what it holds.</summary>
public sealed partial class QelPictureMetaMgr
{
    private const int UnknownPicture = 1001;
    private static QelPictureMetaMgr? _instance;
    private readonly SQLiteConnection _connection = QelDBUtil.GetSqLiteConnection();
    private readonly HashSet<string> _errorPidDic = [];
    private OrderedDictionary<string, PictureMeta> _pictureMetas = [];
    private OrderedDictionary<string, PictureMeta> _pictureMetasWithDisabled = [];
    private int[] _typeEnableList = [];
    private bool _hasInited, _isBuilding;

    static QelPictureMetaMgr() => Statics.OnReset(static () => _instance = null);

    private QelPictureMetaMgr()
    {
        _connection.CreateTable<PictureUserMeta>();
        _connection.CreateTable<LocalGalleryPicUserMeta>();
    }

    public static QelPictureMetaMgr instance => _instance ??= new();

    /// <summary>Builds once. Every look-up makes sure of it.</summary>
    public void Init()
    {
        // Saving while it builds must not start it again.
        if (_hasInited || _isBuilding) return;
        Build();
        PictureOrderMgr.instance.Init();
        _hasInited = true;
    }

    public void ClearAndResetUserData()
    {
        Build();
        PictureOrderMgr.instance.ResetData();
        _hasInited = true;
    }

    public PictureMeta? GetPictureMeta(string? id)
    {
        if (GetStoryRelatedPicMeta(id) is { } picture) return picture;
        if (!string.IsNullOrEmpty(id) && !_pictureMetasWithDisabled.ContainsKey(id) && _errorPidDic.Add(id))
        {
            QelLog.LogFatal(UnknownPicture, "picture MetaIs empty", new() { ["pic_id"] = id }, FatalLevel.Normal);
        }

        return null;
    }

    /// <summary>Without a report of ids that no picture has.</summary>
    public PictureMeta? GetStoryRelatedPicMeta(string? id)
    {
        Init();
        return string.IsNullOrEmpty(id) ? null : _pictureMetas.GetValueOrDefault(id);
    }

    public void UpdatePictureMeta(PictureMeta? picture)
    {
        Init();
        if (picture is not null) QelDBUtil.InsertOrReplace(picture.GetPictureUserMeta(), _connection);
    }

    public bool PictureMetaDisplayEnable(PictureMeta picture) => picture.IsPaint || _typeEnableList.Contains(picture.GetPictureType());

    public int GetFinishedPictureCount() => _pictureMetas.Values.Count(static p => p.IsPictureFinished);

    public List<PictureMeta> GetLikePictureMetas() => [.. _pictureMetas.Values.Where(p => p.TodayLike && PictureMetaDisplayEnable(p))];

    public List<PictureMeta> GetUserOwnPictureMetas() => [.. _pictureMetas.Values.Where(static p => p.IsUserOwnPic)];

    /// <summary>For developers: any that ship.</summary>
    public List<PictureMeta> GetTestPictureMetas(int count)
    {
        Init();
        return [.. _pictureMetas.Values.Where(static p => !p.IsUserOwnPic).Take(count)];
    }

    private void Build()
    {
        _isBuilding = true;
        try
        {
            _typeEnableList = [.. QelXMaster.GetRawMetas<ConfigCoreplayRawMeta>().Where(static row => row.Switch == 1).Select(static row => row.TypeId)];
            var rows = QelXMaster.GetRawMetas<CmsPictureRawMeta>();
            var previous = _pictureMetas;
            (_pictureMetas, _pictureMetasWithDisabled) = (new(rows.Count), new(rows.Count));
            var userRows = _connection.Table<PictureUserMeta>().ToDictionary(static row => row.Id);
            var refused = new List<string>();
            foreach (var row in rows)
            {
                if (!IsSafe(row))
                {
                    refused.Add(row.ObjectId);
                    continue;
                }

                var picture = previous.GetValueOrDefault(row.ObjectId);
                if (picture is null) picture = new PictureMeta(row, userRows.GetValueOrDefault(row.ObjectId) ?? PictureUserMeta.CreatePictureUserMeta(row.ObjectId, null, 0, false));
                else picture.UpdatePictureRawData(row);
                // The later of two rows with one id counts, also when it hides the picture.
                if (row.Enable && PictureMetaDisplayEnable(picture)) _pictureMetas[row.ObjectId] = picture;
                else _pictureMetas.Remove(row.ObjectId);
                _pictureMetasWithDisabled[row.ObjectId] = picture;
            }

            if (refused.Count > 0)
            {
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_XMaster, "Pictures with unusable ids or folders", new() { ["ids"] = string.Join(',', refused) }, FatalLevel.Normal);
            }

            AddOwnPhotos(previous, userRows);
        }
        finally
        {
            _isBuilding = false;
        }
    }

    /// <summary>Both become names of files, and some of those are deleted.</summary>
    private static bool IsSafe(CmsPictureRawMeta row)
    {
        if (row.ObjectId.Length == 0 || !row.ObjectId.All(char.IsAsciiDigit)) return false;
        row.GetAllPicDir(out var folders);
        return folders.TrueForAll(static folder => folder.All(static c => char.IsAsciiLetterOrDigit(c) || c is '_' or '-'));
    }
}
