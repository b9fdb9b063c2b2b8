import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { featureFlagService } from '#core/flags/featureFlagService.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { showStream } from '#local/backend/world/showStream.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { feature } from '../streams.feature.ts';
import { LiveDiscoveryList } from './LiveDiscoveryList.tsx';

const world = openSmallWorld({ signedIn: 'cem' });
afterEach(() => featureFlagService.clearRuntimeOverrides());

test('nobody is asked for recommendations before they are switched on, and each leads to its stream', async () => {
  const liveSessionId = showStream(world.db, smallPeople.ada.id);
  const { shell } = renderInShell(<LiveDiscoveryList />, [feature]);
  expect(screen.queryByText('Live discovery')).toBeNull();
  expect(world.countRequests('discover_live_now')).toBe(0);
  act(() => void featureFlagService.setRuntimeOverride('live_discovery_v2', true));
  fireEvent.click(await screen.findByRole('button', { name: /Live now/ }));
  expect(shell.navigation.getSnapshot()).toMatchObject({ view: 'live', liveSessionId });
});
