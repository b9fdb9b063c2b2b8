/*
 * Checks which page may speak for the voice connection, what reaches the overlay and how a reply
 * is settled. Pages are event emitters whose `send` records what was pushed to them, so the
 * relay's effects can be read from `heard`. The tests start with an owner that has published a
 * connected voice, and so with one event already heard by the overlay.
 */
import { EventEmitter } from 'node:events';
import { expect, test } from 'vitest';
import { createGamingVoice } from './gamingVoice.ts';

const room = { communityId: crypto.randomUUID(), channelId: crypto.randomUUID() };
const voice = { status: 'connected', muted: false, deafened: false, roomContext: { ...room, channelName: 'Quay' } };

function openPage() {
  const heard: [name: string, value: Record<string, unknown>][] = [];
  const send = (name: string, value: Record<string, unknown>) => heard.push([name, value]);
  return { heard, page: Object.assign(new EventEmitter(), { isDestroyed: () => false, send }) as never };
}

function startVoice() {
  const owner = openPage();
  const overlay = openPage();
  const relay = createGamingVoice({ overlay: () => overlay.page, showsMessages: () => true });
  expect(relay.publish(owner.page, voice)).toBe(true);
  return { owner, overlay, relay };
}

test('one page at a time holds the voice, until it gives it back or goes', () => {
  const { owner, overlay, relay } = startVoice();
  const other = openPage();
  expect(relay.publish(owner.page, voice)).toBe(true);
  // The same voice published twice is announced once.
  expect(overlay.heard).toHaveLength(1);
  expect(relay.publish(other.page, voice)).toBe(false);
  expect(relay.publish(owner.page, null)).toBe(true);
  // Without valid ids the room is dropped, but the voice itself is accepted.
  expect(relay.publish(other.page, { ...voice, roomContext: { communityId: 'x' } })).toBe(true);
  expect(relay.current).toMatchObject({ roomContext: null });
  (other.page as EventEmitter).emit('destroyed');
  expect(relay.current).toBeNull();
});

test('the overlay hears messages of the voice room only', () => {
  const { owner, overlay, relay } = startVoice();
  const message = { ...room, authorId: 'ada', body: 'b'.repeat(1000) };
  expect(relay.showMessage(owner.page, { ...message, channelId: 'another' })).toBe(false);
  expect(relay.showMessage(owner.page, message)).toBe(true);
  expect(overlay.heard.at(-1)).toEqual(['companionGamingRoomMessage', { ...message, body: 'b'.repeat(400) }]);
});

test('a reply waits for the page that sends it, and no second one goes out meanwhile', async () => {
  const { owner, relay } = startVoice();
  expect(relay.sendReply('   ')).toBe(false);
  const sent = relay.sendReply(' On my way ');
  expect(relay.sendReply('Again')).toBe(false);
  // The reply is pushed before `sendReply` returns, so it is already the last thing heard. The
  // refused second one left no trace.
  const [, { id, body }] = owner.heard.at(-1)!;
  expect(body).toBe('On my way');
  expect(relay.completeReply(openPage().page, { id, ok: true })).toBe(false);
  expect(relay.completeReply(owner.page, { id, ok: true })).toBe(true);
  expect(await sent).toBe(true);

  const lost = relay.sendReply('Later');
  // Giving the voice back settles the waiting reply at once, without the fifteen seconds of
  // patience.
  relay.publish(owner.page, null);
  expect(await lost).toBe(false);
});
