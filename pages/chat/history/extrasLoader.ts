import { loggingService } from '#core/logging/loggingService.ts';
import { inParts } from '#core/values/inParts.ts';
import type { ChannelPlace, OpenedChannels } from './channelMessages.ts';
import type { ChannelSource, FoundExtras } from './channelSource.ts';
import { type IncomingMessage, toWorkspaceAttachment } from './workspaceMessage.ts';

interface ExtrasLoaderNeeds {
  readonly messages: Pick<OpenedChannels, 'batch' | 'updateLocalMessage'>;
  readonly source: Omit<ChannelSource, 'follow' | 'listMessages'>;
  isOpen(place: ChannelPlace): boolean;
  /** Something is missing in a channel that was closed meanwhile. */
  onMissed(place: ChannelPlace): void;
}

type Read = (messageIds: readonly string[]) => Promise<FoundExtras>;

export const pauseAfterFailure = 3_000;
/** Each further failure doubles the pause, up to this. */
const longestPause = 60_000;
const filesPerRequest = 100;

/**
 * Brings what hangs on messages: files, reactions, polls, events and threads. The texts don't wait for it. What can't be read
 * is asked for again as long as people look.
 */
export function createExtrasLoader({ messages, source, isOpen, onMissed }: ExtrasLoaderNeeds) {
  async function load(
    place: ChannelPlace,
    messageIds: readonly string[],
    read: Read,
    pause = pauseAfterFailure,
  ): Promise<void> {
    const { found, isWhole } = await read(messageIds);
    messages.batch(() => {
      for (const [id, extra] of found) messages.updateLocalMessage({ ...place, id }, extra);
    });
    if (isWhole) return;
    const nextPause = Math.min(2 * pause, longestPause);
    setTimeout(() => (isOpen(place) ? void load(place, messageIds, read, nextPause) : onMissed(place)), pause);
  }

  async function readFiles(messageIds: readonly string[]): Promise<FoundExtras> {
    const files = await source.listFiles(messageIds);
    if (!files.ok) {
      loggingService.logWarn('Channel message attachment hydration failed', { code: files.error.code });
      return { found: new Map(), isWhole: false };
    }
    const filesOf = Map.groupBy(files.data, file => file.messageId ?? '');
    const found = [...filesOf].map(([id, of]) => [id, { attachments: of.map(toWorkspaceAttachment) }] as const);
    return { found: new Map(found), isWhole: true };
  }

  const loadExtras = (place: ChannelPlace, messageIds: readonly string[]) => load(place, messageIds, source.listExtras);
  const loadFiles = (place: ChannelPlace, messageIds: readonly string[]) =>
    Promise.all(inParts(messageIds, filesPerRequest).map(ids => load(place, ids, readFiles)));

  return {
    loadExtras,
    loadFiles,
    /** For a page of messages, which tells of their files without addresses, and usually of their reactions. */
    loadAll(place: ChannelPlace, page: readonly IncomingMessage[]): void {
      const idsOf = (isMeant: (message: IncomingMessage) => unknown) => page.filter(isMeant).map(({ id }) => id);
      const withoutReactions = idsOf(({ reactions }) => !reactions);
      void loadFiles(
        place,
        idsOf(({ attachments }) => attachments),
      );
      void loadExtras(
        place,
        page.map(({ id }) => id),
      );
      if (source.listReactions && withoutReactions.length) void load(place, withoutReactions, source.listReactions);
    },
  };
}
