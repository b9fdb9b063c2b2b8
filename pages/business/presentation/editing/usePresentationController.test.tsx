import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { business_presentations } from '#local/backend/modules/business/presentations.ts';
import { addKettle } from '#local/backend/world/addKettle.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small } from '#local/backend/world/smallWorld.ts';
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
