import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { communityStore } from '#communities/joined/communityStore.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { createStore } from '#core/state/store.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { standIn } from '#shell/start/standIn.ts';
import { idleMeeting } from '../../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../../session/meetingSession.ts';
import { TileRole } from './TileRole.tsx';

test('a person’s role in the community stands beside the one in the meeting, unless everybody has it', () => {
  const meeting = createStore({ ...idleMeeting, context: { communityId: 'sky' } as never });
  const { container, shell } = renderInShell(
    <>
      <TileRole role="host" communityRole="Moderator" />
      <TileRole role="speaker" communityRole="Member" />
      <TileRole role="speaker" communityRole="Stargazer" />
      <TileRole role="participant" communityRole={null} />
    </>,
    [{ name: 'meeting', provides: [standIn(meetingSession, meeting)] }],
  );
  const expectWords = () =>
    expect(Array.from(container.querySelectorAll('small'), ({ textContent }) => textContent)).toEqual([
      'Host / Moderator',
      'Speaker',
      'Speaker / Stargazer',
      'Participant',
    ]);
  // Guests don't know the community.
  expectWords();
  act(() => shell.use(communityStore).replaceCommunities([sampleCommunity()]));
  expectWords();
});
