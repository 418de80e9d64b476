namespace Server.Data;

/// <summary>Parses a comma-separated list of skill IDs. Invalid entries are skipped.</summary>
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
