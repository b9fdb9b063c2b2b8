import { useContext, useEffect, useEffectEvent, useState } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { attachmentPreviewProcessor } from '../../files/attachmentPreviewProcessor.ts';
import { attachmentQuarantineService } from '../../files/attachmentQuarantineService.ts';
import { attachmentService } from '../../files/attachmentService.ts';
import { isLost, type WorkspaceAttachment } from '../../history/workspaceMessage.ts';
import { FileAddresses } from '../fileAddresses.ts';

export interface ShownAttachment extends WorkspaceAttachment {
  readonly state: 'ready' | 'renewing' | 'broken' | 'pending' | 'scanning' | 'blocked';
  /** What is shown; the file's own address may be another one. */
  readonly address: string | undefined;
  /** The last scan that somebody asked for didn't let it through. */
  readonly hasFailedScan: boolean;
}

/** What became known of a file since its message came. */
interface News {
  readonly url?: string;
  readonly scanStatus?: string;
  readonly isWaiting?: boolean;
  /** The address that led nowhere, empty when there was none: another one may come with the message. */
  readonly brokenUrl?: string;
  /** Once is enough: an address that is fresh and fails is not worth another. */
  readonly wasRenewed?: boolean;
  readonly hasFailedScan?: boolean;
}

/**
 * The pictures and videos of a message with addresses that work. Addresses expire, and not all files come with one:
 * `isNear` says when it is time to ask.
 */
export function useAttachmentAccess(attachments: readonly WorkspaceAttachment[], isNear: boolean) {
  const files = useShell().use(attachmentService);
  const { createVerifiedAttachmentUrl } = useContext(FileAddresses) ?? files;
  const [news, setNews] = useState<Readonly<Record<string, News>>>({});
  const learn = (id: string, more: News) => setNews(known => ({ ...known, [id]: { ...known[id], ...more } }));

  const shown = attachments
    .filter(file => (file.type === 'image' || file.type === 'video') && !isLost(file))
    .map(file => describe(file, news[file.id] ?? {}));

  async function ask({ id, url, storagePath }: ShownAttachment, forceRefresh: boolean): Promise<void> {
    learn(id, { isWaiting: true });
    const answer = await createVerifiedAttachmentUrl(storagePath, { forceRefresh });
    learn(id, {
      isWaiting: false,
      wasRenewed: forceRefresh,
      ...(answer.ok ? { url: answer.data } : { brokenUrl: url }),
    });
  }

  async function findFreshAddress({ storagePath }: ShownAttachment): Promise<string | undefined> {
    const answer = storagePath ? await createVerifiedAttachmentUrl(storagePath, { forceRefresh: true }) : undefined;
    return answer?.ok ? answer.data : undefined;
  }

  const missing = shown.filter(file => file.state === 'renewing' && !news[file.id]?.isWaiting);
  const askForMissing = useEffectEvent(() => {
    for (const file of missing) void ask(file, false);
  });
  const isAskDue = isNear && missing.length > 0;
  useEffect(() => {
    if (isAskDue) askForMissing();
  }, [isAskDue]);

  return {
    shown,

    /** For a picture or video that didn't load. */
    async renew(file: ShownAttachment): Promise<void> {
      const { isWaiting, wasRenewed } = news[file.id] ?? {};
      if (!file.storagePath || isWaiting || wasRenewed) learn(file.id, { brokenUrl: file.url });
      else await ask(file, true);
    },

    /** For whoever saves a film while it goes on playing from the address that it has. */
    findFreshAddress,

    /** For one that is broken, when that may have been the connection. */
    tryAgain: ({ id }: ShownAttachment): void =>
      setNews(known => {
        const { brokenUrl: _, wasRenewed: __, ...rest } = known[id] ?? {};
        return { ...known, [id]: rest };
      }),

    async scanAgain(file: ShownAttachment): Promise<void> {
      const { id } = file;
      learn(id, { isWaiting: true, hasFailedScan: false });
      const scan = await files.completePendingAttachmentSafetyCheck(id);
      if (!scan.ok) {
        learn(id, { isWaiting: false, hasFailedScan: true });
        return;
      }
      const url = await findFreshAddress(file);
      learn(id, { isWaiting: false, scanStatus: scan.data, ...(url && { url }) });
    },
  };
}

function describe(attachment: WorkspaceAttachment, news: News): ShownAttachment {
  const { url, scanStatus, isWaiting, brokenUrl, hasFailedScan = false } = news;
  const file = { ...attachment, ...(url && { url, publicUrl: url }), ...(scanStatus && { scanStatus }) };
  const { status } = attachmentQuarantineService.getAccessDecision(file);
  const { thumbnailUrl, publicUrl } = file;
  const address =
    url ?? attachmentPreviewProcessor.resolvePreviewUrl({ thumbnailUrl, publicUrl, originalUrl: file.url });
  const state = () => {
    if (status !== 'ready') return status === 'pending' && isWaiting ? 'scanning' : status;
    if (file.url === brokenUrl) return 'broken';
    if (isWaiting || (!address && file.storagePath)) return 'renewing';
    return address ? 'ready' : 'broken';
  };
  return { ...file, state: state(), address: address ?? undefined, hasFailedScan };
}
