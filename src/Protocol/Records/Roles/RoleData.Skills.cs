using System.Diagnostics.CodeAnalysis;

namespace Server.Data;

public partial class RoleData
{
    private const string SkillsObsoleteReason = "Which skills a role has depends on the occupation it plays: ask the game's rules.";

    private Dictionary<int, SkillData>? _skillsById;

    [Obsolete(SkillsObsoleteReason), AllowNull]
    public List<SkillData> SkillDataList
    {
        get => SkillDataListNew ??= [];
        set => SkillDataListNew = value;
    }

    /// <summary>The skills of each occupation the role has learnt.</summary>
    [Obsolete(SkillsObsoleteReason)]
    public Dictionary<int, List<SkillData>>? SkillDataOccDict { get; set; }

    /// <summary>The skills by id, looked up once; set it to null when the skills have changed.</summary>
    [AllowNull]
    public Dictionary<int, SkillData> SkillDataDict
    {
        get
        {
            if (_skillsById != null) return _skillsById;
            _skillsById = [];
            foreach (var skill in SkillDataListNew ?? []) _skillsById[skill.SkillID] = skill;
            return _skillsById;
        }
        set => _skillsById = value;
    }

    /// <summary>Puts a buff in the place of the one with the same id, or takes that one away.</summary>
    public void UpdateBufferData(BufferData buffer, bool add)
    {
        var buffers = BufferDataList ??= [];
        var index = buffers.FindIndex(other => other.BufferID == buffer.BufferID);
        if (!add)
        {
            if (index >= 0) buffers.RemoveAt(index);
        }
        else if (index >= 0) buffers[index] = buffer;
        else buffers.Add(buffer);
    }

    public void RemoveBufferDataByBufferId(int bufferId)
    {
        var buffers = BufferDataList ??= [];
        var index = buffers.FindIndex(buffer => buffer.BufferID == bufferId);
        if (index >= 0) buffers.RemoveAt(index);
    }
}
