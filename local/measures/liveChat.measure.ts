/*
 * Sets up a voice channel with a running stream and forty chat lines, opens the stream in a
 * window, and then adds a hundred lines while the page records its frames and its DOM changes.
 * Both recorders start after the old lines are shown and before the first new one, so the initial
 * drawing doesn't count. Their results stay in the page behind handles and are fetched at the end.
 */
import { setTimeout } from 'node:timers/promises';
import { channels } from '../backend/modules/communities/communities.ts';
import { addChatMessage } from '../backend/modules/live/liveChat.ts';
import { community_live_screen_sessions } from '../backend/modules/live/shares.ts';
import { forever } from '../backend/world/build/forever.ts';
import { idOf } from '../backend/world/people.ts';
import type { Measure } from './measure.ts';
import { watchFrames } from './watchFrames.ts';

const lines = 100;

/** The chat beside a stream while ten lines a second come in. */
export const measure: Measure = async ({ openPerson, floors, backend }) => {
  const { community_id } = backend.db(channels).find({ name: 'town-square' })!;
  // A channel of its own, so that the stream and its chat share nothing with the channels that are
  // already there.
  const place = { community_id, channel_id: crypto.randomUUID() };
  backend.db(channels).insert({ id: place.channel_id, community_id, name: 'stage', type: 'voice', position: 999 });
  const share = backend.db(community_live_screen_sessions).insert({
    ...place,
    livekit_room_name: `community:${community_id}:voice:${place.channel_id}`,
    broadcaster_user_id: idOf('mira'),
    last_heartbeat_at: forever,
  });
  const say = (body: string) => addChatMessage(backend.db, share, { author_id: idOf('mira'), body });
  for (let number = 1; number <= 40; number++) say(`Before ${number}`);

  const viewer = await openPerson();
  await viewer.page.getByRole('button', { name: /^Live Now/ }).waitFor();
  await viewer.restart(`zuvan://live-now/${share.id}`);
  await viewer.page.getByText('Before 40').waitFor();
  const changes = await viewer.page.evaluateHandle(countChanges);
  // The text given here has to match the last line said below, number included, as it names the
  // line to watch for.
  const frames = await viewer.page.evaluateHandle(watchFrames, ['.live-chat-list', `Line ${lines}`] as const);
  for (let number = 1; number <= lines; number++) {
    say(`Line ${number}`);
    // The pause comes on top of the time that adding takes, so the hundred lines need a little
    // over ten seconds.
    await setTimeout(100);
  }
  const times = await frames.evaluate(({ times }) => times);
  const redrawn = await changes.evaluate(({ count }) => count);
  await viewer.close();
  return [
    { name: 'A frame of a stream’s lively chat', times, floor: floors.frame, target: 2 * floors.frame },
    { name: 'Its lines that were drawn again', unit: '', times: [redrawn], floor: 0, target: 0 },
  ];
};

/** Runs in the page. Lines come and go; what changes within one that stands there was drawn again. */
function countChanges(): { count: number } {
  const found = { count: 0 };
  // A new or removed line is a change of the list itself and doesn't count. The target may be a
  // text node, which has no matches method, hence the optional call; its parent is looked at
  // first.
  const isInLine = ({ target }: MutationRecord) =>
    target.parentElement?.closest('.live-chat-line') || (target as Element).matches?.('.live-chat-line');
  new MutationObserver(changes => {
    // Counts changes, not lines: two changes within one line add two.
    found.count += changes.filter(isInLine).length;
  }).observe(document.querySelector('.live-chat-list')!, { childList: true, subtree: true, characterData: true });
  return found;
}
