/*
 * Cuts the word list update into small tasks that share one shape: CTaskFactory makes one from a
 * number, SetData hands it its input, and DoTask then does the work, so SetData has to come first.
 * One kind applies a version's content, one saves a version as a file, and one loads a cached
 * file. Errors in the first two are logged and cost only that task's piece, while a failed load
 * ends the loading as a whole.
 */
namespace VTPublic.WordsCheck;

public enum TASKCLASS { UPDATEPBZ = 1, SAVERPBZ = 2, LOADPBZ = 3 }

/// <summary>A frame's share of the update. No task lets an error out: the step would never end.</summary>
public interface ITaskBase
{
    void SetData(object Data);
    void DoTask();
}

public static class CTaskFactory
{
    /// <summary>
    /// The cast from int checks nothing, so a number outside the enum, such as 4, reaches the last
    /// case and gives null, which the caller has to expect.
    /// </summary>
    public static ITaskBase? CreateDataBase(int iType) => (TASKCLASS)iType switch
    {
        TASKCLASS.UPDATEPBZ => new CUpdateTmpPbzTask(),
        TASKCLASS.SAVERPBZ => new CSaveServerPbzTask(),
        TASKCLASS.LOADPBZ => new CLoadLocalPbzTask(),
        _ => null,
    };
}

/// <summary>Applies the content of one version.</summary>
public class CUpdateTmpPbzTask : ITaskBase
{
    object? dData;

    public void SetData(object Data) => dData = Data;

    public void DoTask()
    {
        try
        {
            // Map turns null data into an empty dictionary, so only text that isn't a JSON object
            // ends up in the catch.
            CSaveShieldTmpDataMgr.DoUpdatePbzData(PbzJson.Map(dData));
        }
        catch (Exception error)
        {
            Config.m_Logger.Error("CUpdateTmpPbzTask: {0} fail: {1}", dData, error.Message);
        }
    }
}

/// <summary>Saves a document with one version.</summary>
public class CSaveServerPbzTask : ITaskBase
{
    object? dData;

    public void SetData(object Data) => dData = Data;

    public void DoTask()
    {
        try
        {
            Dictionary<string, object> document = PbzJson.Map(dData);
            string type = document.Keys.First();
            // For {"pub_cn": {"8": content}} the type is pub_cn and the version 8. The whole
            // document is written under that one version. An empty document makes First throw
            // above, so it is logged and nothing is saved.
            CSaveShieldTmpDataMgr.SaveServerPbzFile(PbzJson.Write(document), type, PbzJson.Versions(document, type).Keys.First());
        }
        catch (Exception error)
        {
            Config.m_Logger.Error("CSaveServerPbzTask: fail!!! {0}", error.Message);
        }
    }
}

/// <summary>Loads one file of the cache. If it is damaged the whole cache goes, and the server sends all again.</summary>
public class CLoadLocalPbzTask : ITaskBase
{
    string sData = "";

    public void SetData(object Data) => sData = Data.ToString() ?? "";

    public void DoTask()
    {
        if (Load()) return;

        // Waiting tasks are dropped before the clearing, since a load that ran later would put
        // data back. The finish is reported on this path too, or the loading step would go on
        // waiting.
        CSplitAddMgr.Instance.DropTasks();
        CUpdateTool.ClearPbzTmp();
        CServerPbzTaskMgr.Instance.LoadLocalPbzFinish();
    }

    /// <summary>
    /// False stands for an error and also for a document without any type, so both lead to the same
    /// clearing.
    /// </summary>
    bool Load()
    {
        try
        {
            Dictionary<string, object> document = PbzJson.Map(CSaveShieldTmpDataMgr.GetLocalPbzFileContent(sData));
            if (document.Count > 0) CSaveShieldTmpDataMgr.UpdateLocalPbzTmpData(document.Keys.First(), document);
            return document.Count > 0;
        }
        catch (Exception error)
        {
            Config.m_Logger.Error("CLoadLocalPbzTask: {0} fail: {1}", sData, error.Message);
            Config.m_Logger.Info("CLoadLocalPbzTask文件异常，重新拉取");
            return false;
        }
    }
}
