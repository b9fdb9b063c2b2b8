import type { ChannelMessage } from '../messages/channelMessage.ts';
import type { ChannelSource, FoundExtras } from './channelSource.ts';

/** A channel of the backend for tests, read as the real one is: in pages, the newest first. */
export function createSampleChannelSource(count: number, place = { communityId: 'sky', channelId: 'stars' }) {
  const stored: ChannelMessage[] = [];
  const source = {
    stored,
    isDown: false,
    write(message: Partial<ChannelMessage> = {}): ChannelMessage {
      const sequence = stored.length + 1;
      const written = {
        ...place,
        id: `m${sequence}`,
        authorId: 'ada',
        body: `Message ${sequence}`,
        clientMessageId: null,
        sequence,
        createdAt: new Date(sequence * 1_000).toISOString(),
        editedAt: null,
        deletedAt: null,
        replyToMessageId: null,
        threadId: null,
        ...message,
      };
      stored.push(written);
      return written;
    },
    listMessages: async ({
      limit = 50,
      beforeSequence = Number.POSITIVE_INFINITY,
      afterSequence,
      includeMessageId,
    }) => {
      if (source.isDown) return { ok: false, error: { code: 'MESSAGE_LIST_FAILED', message: '' } };
      const matching = stored.filter(({ sequence }) => sequence! < beforeSequence && sequence! > (afterSequence ?? 0));
      const items = afterSequence === undefined ? matching.slice(-limit) : matching.slice(0, limit);
      const target = stored.find(message => message.id === includeMessageId && !items.includes(message));
      const hasMore = matching.length > items.length;
      return {
        ok: true,
        data: { items: target ? [target, ...items] : items, hasMore, limit, nextCursor: null, previousCursor: null },
      };
    },
    listFiles: async ids => ({
      ok: true,
      data: stored
        .filter(({ id }) => ids.includes(id))
        .flatMap(({ files = [] }) => files.map(file => ({ ...file, publicUrl: `https://files.test/${file.id}` }))),
    }),
    listExtras: async (): Promise<FoundExtras> => ({ found: new Map(), isWhole: true }),
    follow: () => () => {},
  } satisfies ChannelSource & Record<string, unknown>;
  for (let written = 0; written < count; written += 1) source.write();
  return source;
}
