using System.Globalization;

namespace QuietPieces.Game.Pictures;

/// <summary>The player's own photos are pictures, too.</summary>
public sealed partial class QelPictureMetaMgr
{
    private const string UserOwnPictureId = "UserOwnPictureId";
    private const int FirstPhoto = 6_990_000, LastPhoto = 6_999_999;

    /// <summary>Taken for good: whatever fails afterwards, no second photo gets this one.</summary>
    public static string TakeUserOwnPictureId()
    {
        int id = QelPreferences.GetInt(UserOwnPictureId, FirstPhoto);
        if (id > LastPhoto) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_DB, $"Make User Own Picture Is Out Of Id Range, ID: {id}", FatalLevel.Normal);
        QelPreferences.SetInt(UserOwnPictureId, id + 1);
        return id.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Its image is there already: a picture without one would stay for ever. Null where it can't be kept.</summary>
    public PictureMeta? CreateUserOwnPicture(string id, bool isCameraPicture)
    {
        var row = new LocalGalleryPicUserMeta
        {
            PicId = id,
            CreateTime = Clock.Now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture),
            IsCameraPicture = isCameraPicture ? 1 : 0,
        };
        if (QelDBUtil.InsertOrReplace(row, _connection) < 1) return null;
        ClearAndResetUserData();
        return GetPictureMeta(id);
    }

    private void AddOwnPhotos(OrderedDictionary<string, PictureMeta> previous, Dictionary<string, PictureUserMeta> userRows)
    {
        var photos = _connection.Table<LocalGalleryPicUserMeta>().ToList();
        // My Puzzles puts each one it is told of in front of the others.
        if (!MyArtManager.IsInit) photos = [.. photos.OrderByDescending(static photo => long.TryParse(photo.PicId, CultureInfo.InvariantCulture, out long id) ? id : 0)];
        bool shown = MyArtManager.JigsawLocalPicEnable;
        foreach (var photo in photos)
        {
            var row = new CmsPictureRawMeta(photo.PicId, shown);
            var picture = previous.GetValueOrDefault(photo.PicId);
            if (picture is null)
            {
                picture = new PictureMeta(row, userRows.GetValueOrDefault(photo.PicId) ?? PictureUserMeta.CreatePictureUserMeta(photo.PicId, null, 0, true));
                if (photo.IsCameraPicture == 1) picture.SetPaintFlag(PaintFlag.IsUserCameraPic, true);
            }
            else
            {
                picture.UpdatePictureRawData(row);
            }

            if (shown) _pictureMetas[photo.PicId] = picture;
            _pictureMetasWithDisabled[photo.PicId] = picture;
            if (MyArtManager.IsInit) MyArtManager.instance.InsertToMyPhoto(picture);
        }
    }
}
