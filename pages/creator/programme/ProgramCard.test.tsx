/*
 * Signs in somebody who already holds a creator badge and checks that the card offers no button
 * before the program state has arrived, and leads to the studio afterwards.
 */
import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { publisher_badges, publisher_profiles } from '#local/backend/modules/live/publishers.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ProgramCard } from './ProgramCard.tsx';

const world = openSmallWorld({ signedIn: 'ada' });

test('those in the program are not invited to it while the card loads', async () => {
  const { id: user_id } = smallPeople.ada;
  world.db(publisher_profiles).insert({ user_id, display_publisher_name: 'Ada' });
  world.db(publisher_badges).insert({ user_id, badge_type: 'creator' });
  renderInShell(<ProgramCard />, [], user_id);
  // Nothing has been awaited yet, so the card is still waiting here. An invitation drawn too early
  // would show up as a button.
  expect(screen.queryByRole('button')).toBeNull();
  await screen.findByRole('button', { name: /^Creator Studio/ });
});
