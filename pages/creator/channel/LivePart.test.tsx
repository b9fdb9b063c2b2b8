import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { community_live_screen_sessions as streams } from '#local/backend/modules/live/shares.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { showStream } from '#local/backend/world/showStream.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { LivePart } from './LivePart.tsx';

const world = openSmallWorld({ signedIn: 'ben' });
const { ada, ben } = smallPeople;

test('the page of a stream that has fallen silent leads to what is planned', async () => {
  const id = showStream(world.db, ada.id);
  renderInShell(<LivePart userId={ada.id} onTab={vi.fn()} />, [], ben.id);
  await screen.findByText('Kettles');
  world.db(streams).update({ id }, { last_heartbeat_at: new Date(0).toISOString() });
  document.dispatchEvent(new Event('visibilitychange'));
  await screen.findByText('Not live');
  expect(screen.queryByText('Kettles')).toBeNull();
});
