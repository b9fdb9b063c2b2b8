/*
 * Relays between the overlay and the one page that owns the voice connection, and keeps the last
 * voice state this page published. A page becomes the owner by publishing a valid state while
 * there is none; controls and replies then go to it, and room messages are taken from it alone.
 * The overlay hears only that the voice has changed, and the state itself stands in `current`.
 * When the owner gives the voice back or is destroyed, an unanswered reply fails too.
 */
import { randomUUID } from 'node:crypto';
import type { WebContents } from 'electron';
import type { GamingRoomMessage, GamingVoice, GamingVoiceControl } from '../contract/exchanges/gamingExchanges.ts';
import { isBoolean, isOneOf, isRecord, isText, isUuid } from '../contract/exchanges/reader.ts';
import { push } from '../exchanges/push.ts';

interface Needs {
  overlay(): WebContents | undefined;
  /** Whether the overlay shows the messages of the voice room. */
  showsMessages(): boolean;
}

interface PendingReply {
  /**
   * Goes out with the reply and must come back with the result, so a late result for an earlier
   * reply can't settle this one.
   */
  id: string;
  finish(wasSent: boolean): void;
}

const replyTime = 15_000;
const identifier = /^[\w-]{1,160}$/;
const isStatus = isOneOf('connected', 'reconnecting');

/** Carries words between the overlay and the page that holds the voice connection, its owner. */
export function createGamingVoice({ overlay, showsMessages }: Needs) {
  // Set and cleared together with `voice`: either both are null or neither is.
  let owner: WebContents | null = null;
  let voice: GamingVoice | null = null;
  let reply: PendingReply | null = null;
  // Pages that already have a `destroyed` listener, so publishing often adds no more of them.
  // Being weak, the set keeps no page alive.
  const watched = new WeakSet<WebContents>();

  function announce() {
    const page = overlay();
    if (page) push(page, 'companionEvent', { topic: 'gaming-voice', revision: Date.now() });
  }

  function clear() {
    // Whoever awaits the reply learns now that it failed, as its owner can no longer complete it.
    reply?.finish(false);
    if (!owner) return;
    owner = null;
    voice = null;
    announce();
  }

  function clearFor(page: WebContents) {
    if (page === owner) clear();
  }

  return {
    get current() {
      return voice;
    },
    clearFor,

    publish(page: WebContents, value: unknown): boolean {
      if (owner && page !== owner) return false;
      if (value === null) {
        clear();
        return true;
      }
      const next = readVoice(value);
      if (!next) return false;
      if (!watched.has(page)) page.once('destroyed', () => clearFor(page));
      watched.add(page);
      // `readVoice` builds the fields in a fixed order, so equal states give equal text and the
      // overlay isn't told again.
      if (JSON.stringify(next) === JSON.stringify(voice)) return true;
      owner = page;
      voice = next;
      announce();
      return true;
    },

    control(action: GamingVoiceControl): boolean {
      if (!owner || owner.isDestroyed()) return false;
      push(owner, 'companionGamingVoiceControl', action);
      return true;
    },

    /** A message of the voice room, on its way to the overlay. */
    showMessage(page: WebContents, value: unknown): boolean {
      const room = voice?.roomContext;
      const target = overlay();
      if (!showsMessages() || !room || page !== owner || !target || !isRoomMessage(value)) return false;
      if (value.communityId !== room.communityId || value.channelId !== room.channelId) return false;
      const { communityId, channelId, authorId, body } = value;
      push(target, 'companionGamingRoomMessage', { communityId, channelId, authorId, body: body.slice(0, 400) });
      return true;
    },

    /** An answer from the overlay. The owner sends it and tells how that went; one at a time. */
    sendReply(text: unknown): Promise<boolean> | false {
      const room = voice?.roomContext;
      if (!showsMessages() || !room || !owner || owner.isDestroyed() || reply) return false;
      if (!isText(text, 4000) || !text.trim()) return false;
      const id = randomUUID();
      const { communityId, channelId } = room;
      push(owner, 'companionGamingRoomReply', { id, communityId, channelId, body: text.trim() });
      return new Promise(resolve => {
        // Called by the result, the timeout or `clear`, whichever comes first. It removes the
        // timer and the pending reply, so the others find nothing left to finish.
        const finish = (wasSent: boolean) => {
          clearTimeout(impatience);
          reply = null;
          resolve(wasSent);
        };
        const impatience = setTimeout(finish, replyTime, false);
        // The promise runs this before `sendReply` returns, so a second call right after it is
        // already refused.
        reply = { id, finish };
      });
    },

    completeReply(page: WebContents, value: unknown): boolean {
      if (!isRecord(value) || !isBoolean(value.ok) || !reply || value.id !== reply.id || page !== owner) return false;
      reply.finish(value.ok);
      return true;
    },
  };
}

function readVoice(value: unknown): GamingVoice | null {
  if (!isRecord(value)) return null;
  const { status, muted, deafened, roomContext, roomChatReady } = value;
  if (!isStatus(status) || !isBoolean(muted) || !isBoolean(deafened)) return null;
  const { communityId, channelId, channelName } = isRecord(roomContext) ? roomContext : {};
  // A room counts only as a whole: with one bad id or no name, `roomContext` becomes null and no
  // messages or replies pass.
  const hasRoom = isUuid(communityId) && isUuid(channelId) && isText(channelName);
  const room = hasRoom ? { communityId, channelId, channelName: channelName.slice(0, 100) } : null;
  // `roomChatReady` is present only when it is true and there is a room; otherwise the field is
  // left out.
  return { status, muted, deafened, roomContext: room, ...(room && roomChatReady === true && { roomChatReady }) };
}

const isRoomMessage = (value: unknown): value is GamingRoomMessage =>
  isRecord(value) && isText(value.authorId) && identifier.test(value.authorId) && isText(value.body);
