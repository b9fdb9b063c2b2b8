import { act, fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { type NetworkStatusSnapshot, networkStatusService } from '#core/network/networkStatusService.ts';
import { createStore } from '#core/state/store.ts';
import { Picture } from './Picture.tsx';

test.each<[outage: string, lost: Partial<NetworkStatusSnapshot>, back: Partial<NetworkStatusSnapshot>]>([
  ['a connection', { state: 'offline' }, { state: 'online' }],
  ['the backend for a moment', { state: 'degraded', realtime: 'offline' }, { state: 'online', realtime: 'healthy' }],
])('a picture that could not load without %s comes once it is back', (_, lost, back) => {
  const network = createStore<NetworkStatusSnapshot>({ ...networkStatusService.getSnapshot(), ...lost });
  vi.spyOn(networkStatusService, 'getSnapshot').mockImplementation(network.getSnapshot);
  vi.spyOn(networkStatusService, 'subscribe').mockImplementation(network.subscribe);
  render(<Picture sources={['https://pictures.test/mira.png']}>MK</Picture>);
  fireEvent.error(screen.getByRole('presentation'));
  expect(screen.getByText('MK')).toBeTruthy();
  act(() => network.update(last => ({ ...last, ...back })));
  // Where it isn't the connection's fault, the initials stay.
  fireEvent.error(screen.getByRole('presentation'));
  expect(screen.getByText('MK')).toBeTruthy();
});
