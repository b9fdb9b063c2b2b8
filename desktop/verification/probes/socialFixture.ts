/*
 * Reads a social fixture from JSON text and uses it to post one message as a peer through the
 * local backend. Unusable input and failed requests come out as null, so a caller needs no catch
 * but learns no cause. One id pattern checks both the fixture's ids and the id that the backend
 * answers.
 */
import { isRecord } from '../../contract/exchanges/reader.ts';
import type { SocialFixture } from './walkSteps.ts';

const longest = 4096;
const longestText = 160;
const fixtureId = /^[\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12}$/;

const isId = (value: unknown): value is string => typeof value === 'string' && fixtureId.test(value);
const areThreeIds = (value: unknown) => Array.isArray(value) && value.length === 3 && value.every(isId);
const isText = (value: unknown) => typeof value === 'string' && value.length >= 1 && value.length <= longestText;

/** The conversation and the channel that whoever started the run has laid out for it. */
export function readSocialFixture(text = ''): SocialFixture | null {
  // The default empty text passes this limit and fails in JSON.parse instead, so a missing fixture
  // ends as null too.
  if (text.length > longest) return null;
  let fixture: unknown;
  try {
    fixture = JSON.parse(text);
  } catch {
    return null;
  }
  if (!isRecord(fixture)) return null;
  const { conversationId, communityId, channelId, dmIds, channelIds } = fixture;
  const { dmLast, communityName, channelName, peerBody, replyBody } = fixture;
  // The cast below rests on these checks alone. The compiler will not ask for a new field of
  // SocialFixture here, so it has to be added by hand.
  const isWhole =
    [conversationId, communityId, channelId].every(isId) &&
    [dmIds, channelIds].every(areThreeIds) &&
    [dmLast, communityName, channelName, peerBody, replyBody].every(isText);
  return isWhole ? (fixture as unknown as SocialFixture) : null;
}

const backend = /^http:\/\/(?:127\.0\.0\.1|localhost):55421$/;

/** Has the peer write while the fixture's account looks on. Answers the id of the stored message. */
export async function sendFixturePeerMessage(
  { communityId, channelId, peerBody }: SocialFixture,
  environment: NodeJS.ProcessEnv,
): Promise<string | null> {
  const {
    ZUVAN_E2E_SUPABASE_URL: address = '',
    ZUVAN_E2E_SUPABASE_ANON_KEY: apikey,
    ZUVAN_FINAL_E2E_CHAT_PEER_TOKEN: token,
  } = environment;
  // The pattern is anchored at both ends, so even a trailing slash after the port ends in null
  // before a token is sent.
  if (!backend.test(address) || !apikey || !token) return null;
  try {
    // A redirect or the timeout of eight seconds makes fetch reject, which the catch turns into
    // null. The message may be stored by then, so null does not prove that the peer wrote nothing.
    const reply = await fetch(`${address}/rest/v1/rpc/send_text_message_idempotent`, {
      method: 'POST',
      headers: { apikey, authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      redirect: 'error',
      signal: AbortSignal.timeout(8_000),
      body: JSON.stringify({
        target_community_id: communityId,
        target_channel_id: channelId,
        message_body: peerBody,
        target_client_message_id: crypto.randomUUID(),
        target_reply_to_message_id: null,
        target_attachment_ids: [],
      }),
    });
    if (!reply.ok) return null;
    const sent: unknown = await reply.json();
    const message: unknown = Array.isArray(sent) ? sent[0] : sent;
    return isRecord(message) && isId(message.id) ? message.id : null;
  } catch {
    return null;
  }
}
