namespace VTHFPublic.YHPush;

/// <summary>The client's log push, for library code that reaches it through the module.</summary>
public static class YHPushInvoke
{
    public static void Send2YH(string passport, string error, string desc, int type, int statisticType, int level, int pushID, Action<bool, string>? callback) =>
        VTPublic.YHPush.YHPush.Instance.Send2YH(passport, error, desc, type, statisticType, level, pushID, callback);

    public static void Send2YHFiles(string passport, List<string> paths, string desc, int push, int timeout) =>
        VTPublic.YHPush.YHUpload.Instance.Send2YHFiles(passport, paths, desc, push, timeout, "", null);
}
