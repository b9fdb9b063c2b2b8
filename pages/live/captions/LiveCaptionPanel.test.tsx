import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { settingsService } from '#core/settings/settingsService.ts';
import { channels } from '#local/backend/modules/communities/communities.ts';
import { live_caption_runs } from '#local/backend/modules/live/captions.ts';
import { community_live_screen_sessions } from '#local/backend/modules/live/shares.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { LiveCaptionPanel } from './LiveCaptionPanel.tsx';

const world = openSmallWorld({ signedIn: 'ben', each: true });
const { ben } = smallPeople;

let sessionId: string;
beforeEach(() => {
  const place = { community_id: small.community, name: 'stage', type: 'voice' } as const;
  const { id: channel_id } = world.db(channels).insert({ ...place, position: 9 });
  const share = { community_id: small.community, channel_id, broadcaster_user_id: ben.id };
  sessionId = world.db(community_live_screen_sessions).insert({ ...share, livekit_room_name: 'stage' }).id;
});
afterEach(() => {
  settingsService.updateTranslationSettings({ enabled: false });
});

const showPanel = (manage = true) =>
  renderInShell(<LiveCaptionPanel sessionId={sessionId} manage={manage} />, [], ben.id);
const runStatus = () => world.db(live_caption_runs).find({ session_id: sessionId })?.status;
const button = (name: string) => screen.findByRole('button', { name });

test('nobody is written down before they have agreed', async () => {
  showPanel();
  const start = await button('Start subtitles');
  fireEvent.click(start);
  expect(runStatus()).toBeUndefined();
  fireEvent.click(screen.getByRole('checkbox', { name: /I allow this processing/ }));
  fireEvent.click(start);
  const stop = await button('Stop captions and withdraw consent');
  expect(runStatus()).toBe('active');
  fireEvent.click(stop);
  expect(screen.queryByText(/Captions are still running/)).toBeNull();
  await expect.poll(runStatus).toBe('stopped');
});

test('a consent that is taken back without a network says so, and counts as soon as there is one', async () => {
  world.db(live_caption_runs).insert({ session_id: sessionId, generation: 1, source_language: 'en' });
  const view = showPanel();
  const stop = await button('Stop captions and withdraw consent');
  const mend = await world.trouble.outage();
  fireEvent.click(stop);
  await screen.findByText(/Captions are still running/);
  expect(runStatus()).toBe('active');
  // It also goes on after the panel has closed.
  view.rerender(<div />);
  await mend();
  act(() => void dispatchEvent(new Event('online')));
  await expect.poll(runStatus).toBe('stopped');
});

test('whoever wants no translations is told where to find them', async () => {
  showPanel(false);
  expect(screen.queryByText(/Waiting for live subtitles/)).toBeNull();
  screen.getByRole('button', { name: /Enable live translation in Settings/ });
  act(() => void settingsService.updateTranslationSettings({ enabled: true, liveCaptions: true }));
  await screen.findByText(/Waiting for live subtitles/);
});
