import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { centerRouteKey } from '../centerRouteKey.ts';
import type { OperatorDesk } from '../operatorDesks.ts';
import { useRootOperationsCenterEntry } from './useRootOperationsCenterEntry.ts';

const world = openSmallWorld({ signedIn: 'dora' });
const features = Object.values(import.meta.glob<Feature>('../../*/*.feature.ts', { eager: true, import: 'feature' }));

function Missing() {
  const { state, desks, unsure } = useRootOperationsCenterEntry();
  const name = (some: readonly OperatorDesk[]) => some.map(centerRouteKey).join(' ');
  return state === 'asking' ? null : <p title={name(desks)}>{name(unsure)}</p>;
}

test('no desk is taken for closed because a request broke down', async () => {
  world.trouble.refuse('rpc/', 500);
  renderInShell(<Missing />, features);
  const shown = await screen.findByText(/support/);
  await expect.poll(() => shown.textContent).toBe(shown.title);
});
