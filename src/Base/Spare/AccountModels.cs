using System.Text.Json.Serialization;

namespace QuietPieces.Base.Spare;

/// <summary>The formats of an account service that earlier versions used. Of its files only the profile is still read.</summary>
public sealed class LoginRootModel
{
    [JsonPropertyName("user")] public User? User { get; set; }
}

public sealed class User
{
    [JsonPropertyName("uid")] public string Uid { get; set; } = "";

    [JsonPropertyName("name")] public string Name { get; set; } = "";

    [JsonPropertyName("session")] public string Session { get; set; } = "";

    [JsonPropertyName("social_accounts")] public SocialAccount[] SocialAccounts { get; set; } = [];
}

public sealed class SocialAccount
{
    [JsonPropertyName("platform")] public string Platform { get; set; } = "";

    [JsonPropertyName("access_token")] public string AccessToken { get; set; } = "";

    [JsonPropertyName("id")] public string Id { get; set; } = "";

    [JsonPropertyName("expiration_date")] public long ExpirationDate { get; set; }

    [JsonPropertyName("last_login_time")] public string LastLoginTime { get; set; } = "";

    [JsonPropertyName("user_info")] public UserInfo? UserInfo { get; set; }
}

public sealed class UserInfo
{
    [JsonPropertyName("avatar")] public string Avatar { get; set; } = "";

    [JsonPropertyName("name")] public string Name { get; set; } = "";
}

/// <summary>What a social network answers to a login.</summary>
public sealed class FbRawResult
{
    [JsonPropertyName("expiration_timestamp")] public string ExpirationTimestamp { get; set; } = "";

    [JsonPropertyName("access_token")] public string AccessToken { get; set; } = "";

    [JsonPropertyName("user_id")] public string UserId { get; set; } = "";
}

public sealed class PicProgressRootModel
{
    [JsonPropertyName("total_count")] public long TotalCount { get; set; }

    [JsonPropertyName("page_index")] public long PageIndex { get; set; }

    [JsonPropertyName("page_size")] public long PageSize { get; set; }

    [JsonPropertyName("pic_info_list")] public PicProgressModel[] PicInfoList { get; set; } = [];
}

public sealed class PicProgressModel
{
    [JsonPropertyName("pic_id")] public string PicId { get; set; } = "";

    [JsonPropertyName("status")] public string Status { get; set; } = "";

    [JsonPropertyName("progress")] public int Progress { get; set; }

    [JsonPropertyName("updated_time")] public long UpdatedTime { get; set; }

    [JsonPropertyName("water_mark_removed")] public int WaterMarkRemoved { get; set; }

    [JsonPropertyName("progress_data")] public string ProgressData { get; set; } = "";
}

public sealed class AccountCommonModel
{
    [JsonPropertyName("code")] public int ResponseCode { get; set; }
}
