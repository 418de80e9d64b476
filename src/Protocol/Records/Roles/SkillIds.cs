namespace Server.Data;

/// <summary>Reads the skills that a companion brings along, a text such as "101,205".</summary>
internal static class SkillIds
{
    public static List<int> Read(string? text)
    {
        var ids = new List<int>();
        foreach (var part in (text ?? "").Split(','))
            if (int.TryParse(part, out var id))
                ids.Add(id);
        return ids;
    }
}
