/*
 * Looks up skills by ID and adds, replaces or removes buffs by ID. SkillDataListNew is the
 * serialized source of the skills; SkillDataDict is a view built from it on first read and kept
 * until it is set to null. Buff updates work directly on BufferDataList and create it if it is
 * null.
 */
using System.Diagnostics.CodeAnalysis;

namespace Server.Data;

public partial class RoleData
{
    private const string SkillsObsoleteReason = "A role's skills depend on its active occupation. Use SkillDataMgr instead.";

    private Dictionary<int, SkillData>? _skillsById;

    [Obsolete(SkillsObsoleteReason), AllowNull]
    public List<SkillData> SkillDataList
    {
        get => SkillDataListNew ??= [];
        // Does not touch the cached SkillDataDict, which has to be reset separately.
        set => SkillDataListNew = value;
    }

    /// <summary>Skills by occupation.</summary>
    [Obsolete(SkillsObsoleteReason)]
    public Dictionary<int, List<SkillData>>? SkillDataOccDict { get; set; }

    /// <summary>Skills by ID. Cached: set it to null after a change of skills.</summary>
    [AllowNull]
    public Dictionary<int, SkillData> SkillDataDict
    {
        get
        {
            if (_skillsById != null) return _skillsById;
            _skillsById = [];
            // The indexer lets the last of two skills with one ID win, where Add would throw.
            foreach (var skill in SkillDataListNew ?? []) _skillsById[skill.SkillID] = skill;
            return _skillsById;
        }
        set => _skillsById = value;
    }

    /// <summary>Adds or replaces a buff, or removes the one with the same ID.</summary>
    public void UpdateBufferData(BufferData buffer, bool add)
    {
        var buffers = BufferDataList ??= [];
        // Is -1 if no buff has this ID: removal then does nothing, and adding appends.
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
