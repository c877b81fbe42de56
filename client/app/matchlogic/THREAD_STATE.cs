/*
 * Stages of a VThread, which keeps cycling only in Run.
 */
namespace Q7B3;

public enum THREAD_STATE { Init, Run, Stop, Finish }
