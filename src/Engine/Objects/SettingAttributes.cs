namespace QuietPieces.Engine;

/// <summary>A field that a clone takes over. On automatic properties: [field: Setting].</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SettingAttribute : Attribute;

/// <summary>A measure, mesh or cache that is made anew from the settings, so a clone doesn't need it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DerivedAttribute : Attribute;
