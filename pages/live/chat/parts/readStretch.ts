import type { SupabaseClient } from '@supabase/supabase-js';
import { ask } from '#core/backend/ask.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type LiveChatMessage, readRows, toLiveChatMessage } from '../liveChatMessage.ts';

/** The end of a conversation, without a gap. */
export interface Stretch {
  /** The oldest first. */
  readonly messages: readonly LiveChatMessage[];
  /** What is known from before this time goes on here. Without it nothing does. */
  readonly joinsAt?: string | undefined;
}

const pageSize = 40;
/** Further pages that are read to close a gap before it is accepted, as in channels. */
const mostBridges = 4;
const readFailed = failure('LIVE_CHAT_READ_FAILED', 'The chat of a stream could not be read.');

/** Reads the newest messages, and back from there until they meet those that are complete up to a time. */
export async function readStretch(
  getClient: () => SupabaseClient | null,
  sessionId: string,
  completeUntil: string | undefined,
): Promise<ServiceResult<Stretch>> {
  const readPage = (until: string | undefined) =>
    ask(
      getClient,
      client => {
        const messages = client.from('live_channel_chat_messages_v1').select('*').eq('session_id', sessionId);
        // Several may be of the same moment: those that come twice are the same.
        return (until === undefined ? messages : messages.lte('created_at', until))
          .order('created_at', { ascending: false })
          .order('id', { ascending: false })
          .limit(pageSize);
      },
      readFailed,
      readRows,
    );

  const rows: Readonly<Record<string, unknown>>[] = [];
  const toStretch = (joinsAt?: string): ServiceResult<Stretch> => {
    const messages = rows.map(toLiveChatMessage).filter(message => message !== undefined);
    return { ok: true, data: { messages: messages.reverse(), joinsAt } };
  };
  let begins: string | undefined;
  for (let bridges = 0; bridges <= mostBridges; bridges += 1) {
    const page = await readPage(begins);
    if (!page.ok) return page;
    rows.push(...page.data);
    // A page that isn't full is all there is, and whoever comes anew has nothing to meet.
    if (page.data.length < pageSize || completeUntil === undefined) break;
    begins = String(page.data.at(-1)?.created_at);
    if (begins <= completeUntil) return toStretch(begins);
  }
  return toStretch();
}
