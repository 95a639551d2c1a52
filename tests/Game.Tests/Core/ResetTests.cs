using System.Collections;
using System.Reflection;

namespace QuietPieces.Game.Tests;

/// <summary>A test process plays many games. What one of them leaves in a static field, the next one finds.</summary>
public sealed class ResetTests
{
    private const string Nothing = "nothing";

    private static readonly string[] Kept =
    [
        // The same in every game: types, files and lists that ship.
        "Assets._files", "Callbacks.Types", "ComponentSettings.Types", "Effects.Known", "MemberInfoHelper.Known", "Statics.Resets",
        // Numbers that only grow.
        "Changes.Everything", "Changes.Order", "Changes.Version", "Effects.Version", "EngineObject._lastId", "TextLayout.Version",
        // Set before they are read.
        "Columns._told", "GradientImage.WorkList", "JigsawUtility.WorkQueue", "JigsawUtility.WorkSet", "MainThread._threadId", "RectTransform.AnyMoved", "TemplateCheck.On",
    ];

    [Fact]
    public void AGameThatEndsLeavesNothingInStaticFields()
    {
        var before = Held();
        using (var played = new PlayedGame())
        {
            played.Open(QelPictureMetaMgr.instance.GetPictureMeta("1011")!, JigsawDifficulty.Count36);
            played.Place([1, 2, 3]);
            played.Host.Run(2);
        }

        var left = Held().Where(now => now.Value != Nothing && now.Value != before[now.Key]).Select(now => $"{now.Key} was {before[now.Key]} and is {now.Value}").ToList();
        Assert.True(left.Count == 0, string.Join('\n', left));
    }

    /// <summary>What each field holds, in a word.</summary>
    private static Dictionary<string, string> Held()
    {
        const BindingFlags fields = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        Assembly[] ours = [typeof(SceneObject).Assembly, typeof(QelXMaster).Assembly, typeof(MainStoryRepository).Assembly, typeof(AppEntrance).Assembly];
        var held = from assembly in ours
                   from type in assembly.GetTypes()
                   where !type.ContainsGenericParameters && !type.Name.StartsWith('<')
                   from field in type.GetFields(fields)
                   let name = field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name
                   where !field.IsLiteral && !Kept.Contains($"{type.Name}.{name}")
                   select (Name: $"{type.FullName}.{name}", Value: InAWord(field.GetValue(null)));
        return held.ToDictionary(static f => f.Name, static f => f.Value);
    }

    private static string InAWord(object? value) => value switch
    {
        null or ICollection { Count: 0 } => Nothing,
        ICollection list => $"a list of {list.Count}",
        Delegate calls => $"{calls.GetInvocationList().Length} calls",
        ValueType number when number.Equals(Activator.CreateInstance(number.GetType())) => Nothing,
        string or ValueType => $"{value}",
        _ => "something",
    };
}
