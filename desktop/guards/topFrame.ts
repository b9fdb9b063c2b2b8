import type { IpcMainInvokeEvent } from 'electron';

/** Whether a request comes from a page's main frame while both show a trusted document. */
export function isTrustedDesktopTopFrame(
  { sender, senderFrame }: Pick<IpcMainInvokeEvent, 'sender' | 'senderFrame'>,
  isTrustedUrl: (url: string) => boolean,
): boolean {
  try {
    return (
      !sender.isDestroyed() &&
      senderFrame !== null &&
      senderFrame === sender.mainFrame &&
      isTrustedUrl(sender.getURL()) &&
      isTrustedUrl(senderFrame.url)
    );
  } catch {
    // A page that is being torn down fails on any question.
    return false;
  }
}
