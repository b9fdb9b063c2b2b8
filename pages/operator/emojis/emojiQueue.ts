import type { Fresh } from '#business/contract/businessCalls.ts';
import type { SignedUrlCache } from '#chat/files/signedUrlCache.ts';
import { serverClock } from '#core/backend/serverClock.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { ChannelEmojiRecord } from '#creator/subscriptions/channelEmojiService.ts';
import { emojiDesk } from '#creator/subscriptions/emojiDesk.ts';
import { deskLists } from '../center/deskLists.ts';
import type { OperatorDesk } from '../center/operatorDesks.ts';

/** In milliseconds. */
const life = 30_000;

async function readFresh(
  read: typeof emojiDesk.readReviews,
): Promise<ServiceResult<Fresh<readonly ChannelEmojiRecord[]>>> {
  const until = serverClock.now() + life;
  const answer = await read();
  return answer.ok ? { ok: true, data: { data: answer.data, until } } : answer;
}

export const emojiQueue = {
  /** The emojis of all channels about which somebody has to decide. Their pictures can be loaded for longer than this counts. */
  list: (known: SignedUrlCache) => readFresh(() => emojiDesk.listReviews(known)),

  /** The same without their pictures. */
  look: () => deskLists.read('emojis', () => readFresh(emojiDesk.readReviews)),

  /** Nobody knows since when one waits, so only their number is told. */
  async readWaiting(): ReturnType<NonNullable<OperatorDesk['readWaiting']>> {
    const answer = await emojiQueue.look();
    return answer.ok
      ? { ok: true, data: { ...answer.data, data: { count: answer.data.data.length, first: [] } } }
      : answer;
  },
};
