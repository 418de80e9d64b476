namespace Dawnmere.Game;

/// <summary>Length of an animation clip.</summary>
[Table("SkeletonAnimClip", "Clip", Key = "Name")]
public sealed class AnimClipData : XmlRow
{
    [Column] public int ID;
    [Column("Name")] public string AnimName = "";
    [Column] public float Length;
}
