import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { controlNetwork } from '#core/network/controlNetwork.ts';
import { renderInShell } from '../start/renderInShell.tsx';
import { Contained } from './Contained.tsx';

let isBroken = true;

function Fragile() {
  if (isBroken) throw new Error('a planted fault');
  return <p>mended</p>;
}

test('a broken part leaves the others alone, and can be tried again', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  renderInShell(
    <>
      <p>neighbour</p>
      <Contained part="fragile">
        <Fragile />
      </Contained>
      <Contained part="layer" broken={null}>
        <Fragile />
      </Contained>
    </>,
  );
  expect(screen.getByText('neighbour')).toBeTruthy();
  expect(screen.getAllByRole('alert')).toHaveLength(1);
  isBroken = false;
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  expect(screen.getByText('mended')).toBeTruthy();
  log.mockRestore();
});

test('a part that broke without a connection is there again once it is back', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const become = controlNetwork('offline');
  isBroken = true;
  renderInShell(
    <Contained part="fragile">
      <Fragile />
    </Contained>,
  );
  expect(screen.queryByText('mended')).toBeNull();
  isBroken = false;
  become({ state: 'online' });
  expect(screen.getByText('mended')).toBeTruthy();
  log.mockRestore();
});
