using Engine;

/// <summary>Turns a character's back and head towards a target, on top of its animation. It sits on the character's top object.</summary>
public class CustomIK : Component
{
    public class Bone(Transform transform, Transform root)
    {
        public readonly Transform transform = transform;

        /// <summary>Where the character faces, seen from the bone.</summary>
        public readonly Vector3 axis = transform.DirectionToLocal(root.Forward);

        public readonly Vector3 defaultLocalPosition = transform.LocalPosition;
        public readonly Quaternion defaultLocalRotation = transform.LocalRotation;

        public Vector3 forward => transform.Rotation * axis;

        public void FixTransform()
        {
            if (transform.LocalPosition != defaultLocalPosition) transform.LocalPosition = defaultLocalPosition;
            if (transform.LocalRotation != defaultLocalRotation) transform.LocalRotation = defaultLocalRotation;
        }

        public void LookAt(Vector3 direction, float weight) => LookAt_YC(forward, direction, weight);

        public void LookAt_YC(Vector3 start, Vector3 direction, float weight)
        {
            Quaternion now = transform.Rotation;
            transform.Rotation = Quaternion.Lerp(now, Quaternion.FromToRotation(start, direction) * now, weight);
        }
    }

    public Transform? target, headNode;

    /// <summary>From the lowest to the highest.</summary>
    public List<Transform> spineNodes = [];

    public float _headWeight = 1, _bodyWeight = 1;

    /// <summary>The weights, over the level and the upright angle to the target: 0 is ahead, 1 behind.</summary>
    public Curve _headCurveXZ = Flat((0, 1), (0.7f, 1), (0.8f, 0), (1, 0));
    public Curve _headCurveZY = Flat((0, 1), (0.4f, 1), (0.5f, 0), (1, 0));
    public Curve _bodyCurveXZ = Flat((0, 0), (0.4f, 0), (0.6f, 1), (0.7f, 1), (0.8f, 0), (1, 0));
    public Curve _bodyCurveZY = Flat((0, 1), (1, 1));

    /// <summary>With 0 the part turns all the way, with 1 not at all.</summary>
    public float _headLimit = 0.6f, _bodyLimit = 0.8f;

    /// <summary>A line in each frame, for tuning the curves.</summary>
    public bool logsAngles = true;

    Bone? _head;
    Bone[] _spines = [];

    static Curve Flat(params (float Time, float Value)[] keys) => new([.. keys.Select(key => new CurveKey { Time = key.Time, Value = key.Value })]);

    protected override void OnStarted()
    {
        Enabled = headNode != null && spineNodes.Count > 0;
        if (Enabled) Initiate(headNode, spineNodes, Transform);
        else EngineLog.LogError("CustomIK::::");
    }

    public void Initiate(Transform? head, List<Transform> spines, Transform root)
    {
        _head = head != null ? new Bone(head, root) : null;
        _spines = [.. spines.Select(node => new Bone(node, root))];
    }

    Bone[] TurningSpines => _bodyWeight > 0 && _bodyLimit < 1 ? _spines : [];

    Bone? TurningHead => _headWeight > 0 && _headLimit < 1 ? _head : null;

    protected override void OnFrame()
    {
        if (target == null) return;

        Vector3 way = target.Position - Transform.Position, ahead = Transform.Forward;
        float xz = Vector2.Angle(new(ahead.x, ahead.z), new(way.x, way.z)) / 180, zy = Vector2.Angle(new(ahead.z, ahead.y), new(way.z, way.y)) / 180;
        if (logsAngles) EngineLog.LogFormat("XZ:{0},ZY：{1}", xz, zy);
        _headWeight = _headCurveXZ.Evaluate(xz) * _headCurveZY.Evaluate(zy);
        _bodyWeight = _bodyCurveXZ.Evaluate(xz) * _bodyCurveZY.Evaluate(zy);

        // Else the turns would add up on bones that no clip moves
        foreach (Bone spine in TurningSpines) spine.FixTransform();
        TurningHead?.FixTransform();
    }

    protected override void OnAfterFrame()
    {
        if (target == null) return;

        if (TurningSpines.Length > 0) TurnBody(target.Position);
        if (TurningHead is { } head) TurnHead(head, target.Position);
    }

    void TurnBody(Vector3 towards)
    {
        Vector3 start = _spines[0].forward, way = (towards - _spines[^1].transform.Position).normalized;
        float allowed = GetT(start, way, _bodyLimit);
        for (int i = 0; i < _spines.Length; i++)
            _spines[i].LookAt_YC(start, Vector3.Slerp(start, way, _spines.Length > 1 ? allowed * i / (_spines.Length - 1) : allowed), _bodyWeight);
    }

    void TurnHead(Bone head, Vector3 towards)
    {
        Vector3 start = (_spines.Length > 0 ? _spines[^1] : head).forward;
        Vector3 way = Vector3.Lerp(start, (towards - head.transform.Position).normalized, _headWeight).normalized;
        head.LookAt(Vector3.Slerp(start, way, GetT(start, way, _headLimit)), _headWeight);
    }

    /// <summary>How much of the turn the limit allows: all within (1 - limit) * 180 degrees, ever less beyond.</summary>
    public static float GetT(Vector3 from, Vector3 to, float limit)
    {
        float nearness = 1 - Vector3.Angle(from, to) / 180;
        return limit <= 0 || nearness >= limit ? 1 : nearness / limit * Math.Clamp(1 - (limit - nearness) / (1 - nearness), 0, 1);
    }
}
