/*
 * Renders single entries of the audit log and checks how their stored reasons become readable
 * text. The reasons are plain strings with an action, a name or an id in them, and the row should
 * leave out what it already shows.
 */
import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { feature as podcasts } from '#audio/podcasts.feature.ts';
import { feature as radio } from '#audio/radio.feature.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { sampleChannel, sampleCommunity, sampleMember } from '../rules/sampleCommunity.ts';
import { AuditEntryRow } from './AuditEntryRow.tsx';

const ben = sampleMember('Ben');

// Ben is the target, so his name is dropped from the reason, but 'Benjamin' only begins like it
// and stays. Only the first colon separates: 'Calm: again' keeps its own.
test.each([
  ['timeout Ben: Too loud', 'Time out · Too loud'],
  ['untimeout Ben: Calm: again', 'End timeout · Calm: again'],
  ['ban Benjamin: Spam', 'Ban · Benjamin: Spam'],
  ['Request to join approved', 'Request to join approved'],
])('“%s” is read as “%s”', (reason, text) => {
  const entry = { id: 'one', communityId: 'sky', actorId: 'ada', createdAt: '2026-03-01T12:00:00.000Z', reason };
  renderInShell(
    <AuditEntryRow
      entry={{ ...entry, actionType: 'moderation_action', targetType: 'member', targetId: ben.userId }}
      community={sampleCommunity({ members: [ben] })}
    />,
  );
  // The leading separator is part of the check, so the text must follow something else in the same
  // element.
  expect(screen.getByText(/·/).textContent).toContain(` · ${text}`);
});

// A reason that repeats the action leaves just '#singing', while one that somebody wrote is
// appended.
test.each([
  ['channel_create', 'Created #singing', '#singing'],
  ['channel_update', 'Updated channel access override from community management.', '#singing · Permissions changed'],
  ['channel_update', 'For the altos', '#singing · For the altos'],
] as const)('%s says “%s” only as far as it tells readers more', (actionType, reason, text) => {
  const categories = [{ id: 'talk', name: 'Talk', position: 0, channels: [sampleChannel('singing')] }];
  const entry = { id: 'one', communityId: 'sky', actorId: 'ada', createdAt: '2026-03-01T12:00:00.000Z', reason };
  renderInShell(
    <AuditEntryRow
      entry={{ ...entry, actionType, targetType: 'channel', targetId: 'singing' }}
      community={sampleCommunity({ categories })}
    />,
  );
  // A string must match the whole text of an element, so a needless addition would make this
  // throw.
  screen.getByText(text);
});

test.each([
  ['radio_listener', `Listener ${ben.userId}: mute`, /^Muted: Ben/],
  ['podcast_episode', 'unpublish: Plays a whole album', 'Podcast episode returned to draft · Plays a whole album'],
])('the log of what can be heard says of a %s what was done to it', async (targetType, reason, text) => {
  const entry = { id: 'one', communityId: 'sky', actorId: 'ada', createdAt: '2026-03-01T12:00:00.000Z', reason };
  // Both features are given to the shell for these entries. The text is awaited below, so it may
  // appear after the first render.
  renderInShell(
    <AuditEntryRow
      entry={{ ...entry, actionType: 'moderation_action', targetType }}
      community={sampleCommunity({ members: [ben] })}
    />,
    [radio, podcasts],
  );
  await screen.findByText(text);
});
