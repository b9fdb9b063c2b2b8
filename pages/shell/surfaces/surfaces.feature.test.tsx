/*
 * Renders the layers slot with only this feature added, opens the command palette through the
 * shell, and expects its combobox to hold the focus as soon as that single act has settled.
 */
import { act, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { layers } from '../frame/framePlaces.ts';
import { SlotPlace } from '../kernel/SlotPlace.tsx';
import { renderInShell } from '../start/renderInShell.tsx';
import { feature } from './surfaces.feature.ts';

test('what people type right after they have opened the search arrives in it', async () => {
  const { shell } = renderInShell(<SlotPlace slot={layers} props={{}} />, [feature]);
  // Nothing has been drawn yet when the next key comes.
  await act(async () => shell.overlays.openPalette());
  expect(document.activeElement).toBe(screen.getByRole('combobox'));
});
