import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { business_presentations } from '#local/backend/modules/business/presentations.ts';
import { addKettle } from '#local/backend/world/addKettle.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
import { emptyPresentation, type Scene } from '../presentationContent.ts';
import { usePresentationController } from './usePresentationController.ts';

const world = openSmallWorld({ signedIn: 'ada' });

test('whoever has taken back what they typed goes on with what others have saved', async () => {
  const slide = { id: crypto.randomUUID(), productId: addKettle(world.db), headline: '', description: '', chips: [] };
  const { result } = renderHook(() => usePresentationController(small.business));
  await waitFor(() => expect(result.current.own).toBeDefined());
  for (const slides of [[slide], []]) act(() => result.current.setDraft({ slides }));

  const content = { cover: null, slides: [slide], scenes: [] };
  world.db(business_presentations).upsert({ organization_id: small.business, version: 5, content });
  act(() => result.current.loaded.reload());
  await waitFor(() => expect(result.current.content).toEqual(content));
  expect([result.current.isDirty, result.current.needsRebase]).toEqual([false, false]);
});

test.each([
  [true, 'Mine'],
  [false, 'Theirs'],
])(
  'two who write at different parts of a showcase both keep that, whose words count: %s',
  async (prefersOwn, title) => {
    const begin = (title: string): Scene => ({ id: crypto.randomUUID(), title, description: '', items: [] });
    const [both, own, other] = [begin('Both'), begin('Own'), begin('Other')];
    const store = (version: number, scenes: readonly Scene[]) => {
      const content = { ...emptyPresentation, scenes };
      world.db(business_presentations).upsert({ organization_id: small.business, version, content });
    };
    store(6, [both, own, other]);
    const { result } = renderHook(() => usePresentationController(small.business));
    await waitFor(() => expect(result.current.content.scenes).toHaveLength(3));
    act(() => result.current.setDraft({ scenes: [{ ...both, title: 'Mine' }, { ...own, title: 'Mine' }, other] }));

    store(7, [{ ...both, title: 'Theirs' }, own, { ...other, title: 'Theirs' }]);
    act(() => result.current.loaded.reload());
    await waitFor(() => expect(result.current.needsRebase).toBe(true));
    act(() => result.current.settle(prefersOwn));
    expect(result.current.content.scenes.map(scene => scene.title)).toEqual([title, 'Mine', 'Theirs']);
  },
);
