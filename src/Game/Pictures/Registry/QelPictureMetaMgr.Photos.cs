using System.Globalization;

namespace QuietPieces.Game.Pictures;

/// <summary>The player's own photos are pictures, too.</summary>
public sealed partial class QelPictureMetaMgr
{
    private const string UserOwnPictureId = "UserOwnPictureId";
    private const int FirstPhoto = 6_990_000, LastPhoto = 6_999_999;

    /// <summary>Its id. The image is for the caller to write.</summary>
    public int CreateUserOwnPicture(bool isCameraPicture)
    {
        int id = QelPreferences.GetInt(UserOwnPictureId, FirstPhoto);
        if (id > LastPhoto) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_DB, $"Make User Own Picture Is Out Of Id Range, ID: {id}", FatalLevel.Normal);
        // First of all: whatever fails below, no second photo may get this number.
        QelPreferences.SetInt(UserOwnPictureId, id + 1);
        var row = new LocalGalleryPicUserMeta
        {
            PicId = id.ToString(CultureInfo.InvariantCulture),
            CreateTime = Clock.Now.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture),
            IsCameraPicture = isCameraPicture ? 1 : 0,
        };
        QelDBUtil.InsertOrReplace(row, _connection);
        ClearAndResetUserData();
        return id;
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
