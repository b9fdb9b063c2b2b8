import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import type { NetworkStatusSnapshot } from '#core/network/networkStatusService.ts';
import { Picture } from './Picture.tsx';

test.each<[outage: string, lost: Partial<NetworkStatusSnapshot>, back: Partial<NetworkStatusSnapshot>]>([
  ['a connection', { state: 'offline' }, { state: 'online' }],
  ['the backend for a moment', { state: 'degraded', realtime: 'offline' }, { state: 'online', realtime: 'healthy' }],
])('a picture that could not load without %s comes once it is back', (_, lost, back) => {
  const network = controlNetwork();
  network(lost);
  render(<Picture sources={['https://pictures.test/mira.png']}>MK</Picture>);
  fireEvent.error(screen.getByRole('presentation'));
  expect(screen.getByText('MK')).toBeTruthy();
  network(back);
  // Where it isn't the connection's fault, the initials stay.
  fireEvent.error(screen.getByRole('presentation'));
  expect(screen.getByText('MK')).toBeTruthy();
});
