import { beforeEach, expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { business_products } from '#local/backend/modules/business/products.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { steadyId } from '#local/backend/world/steadyId.ts';
import type { ProductLibraryTargetRef } from './libraryRecords.ts';
import { createProductLibraryService, type LibraryChange } from './productLibraryService.ts';

const world = openSmallWorld({ each: true });
beforeEach(() => addWorkshop(world.db));

const libraryOf = (person: 'ada' | 'ben' | 'nobody') => createProductLibraryService(sampleBackend(world[person]));
const productOf = (slug: string, changes?: Partial<ProductLibraryTargetRef>): ProductLibraryTargetRef => ({
  kind: 'product',
  productId: steadyId(`product ${slug}`),
  revisionId: steadyId(`revision ${slug}`),
  variantId: null,
  ...changes,
});
const lamp = productOf('fener');
const change = async (
  wish: LibraryChange,
  {
    target = lamp,
    version,
    id = crypto.randomUUID(),
  }: { target?: ProductLibraryTargetRef | null; version?: number; id?: string } = {},
) => {
  const ada = libraryOf('ada');
  const seen = version ?? dataOf(await ada.listCollections(null)).data.libraryVersion;
  return ada.change(target, wish, seen, id);
};
const slugsIn = async (collectionId: string | null, person: 'ada' | 'ben' = 'ada') =>
  dataOf(await libraryOf(person).listSaved(collectionId, 1)).data.items.map(
    ({ currentProduct }) => currentProduct?.slug,
  );

test('a product lies in a collection as long as it is saved, and nobody else knows', async () => {
  const desk = dataOf(await change({ do: 'create', name: ' Desk ' }))!;
  await change({ do: 'save', isSaved: true }, { target: productOf('cable') });
  expect([await slugsIn(desk), await slugsIn(null), await slugsIn(null, 'ben')]).toEqual([
    ['fener'],
    ['cable', 'fener'],
    [],
  ]);
  expect(dataOf(await libraryOf('ada').listCollections(lamp)).data).toMatchObject({
    allSavedCount: 2,
    target: { saved: true, availability: 'available' },
    collections: [{ name: 'Desk', itemCount: 1, selected: true }],
  });
  await change({ do: 'save', isSaved: false });
  expect([await slugsIn(desk), await slugsIn(null)]).toEqual([[], ['cable']]);
  await change({ do: 'sort', collectionId: desk, isIn: true });
  await change({ do: 'delete', collectionId: desk }, { target: null });
  expect(await slugsIn(null)).toEqual(['fener', 'cable']);
});

test('the same request is done once, and nothing else goes by its id', async () => {
  const id = crypto.randomUUID();
  const first = await change({ do: 'create', name: 'Desk' }, { version: 0, id });
  await change({ do: 'save', isSaved: true });
  expect(await change({ do: 'create', name: 'Desk' }, { version: 0, id })).toEqual(first);
  expect(await change({ do: 'create', name: 'Shelf' }, { version: 0, id })).toMatchObject({
    error: { code: 'IDEMPOTENCY_MISMATCH' },
  });
});

test.each<[string, { context?: { libraryVersion?: number; target?: object }; affectedCollectionId?: string }]>([
  ['another version', { context: { libraryVersion: 2 } }],
  ['a product that is still not saved', { context: { target: { saved: false } } }],
  ['a collection that nothing was put into', { affectedCollectionId: crypto.randomUUID() }],
])('a receipt for %s confirms nothing', async (_, { context, ...changes }) => {
  const { ada } = world;
  const rpc = (name: string, args: object) => {
    const answer = ada.rpc(name, args).then(({ data, error, status }) => {
      const { target, ...rest } = data.context;
      const seen = { ...rest, ...context, target: { ...target, ...context?.target } };
      return { data: { ...data, ...changes, context: seen }, error, status };
    });
    return Object.assign(answer, { setHeader: () => answer });
  };
  const service = createProductLibraryService(sampleBackend({ auth: ada.auth, rpc } as never));
  const answer = await service.change(lamp, { do: 'save', isSaved: true }, 0, crypto.randomUUID());
  expect(answer).toMatchObject({ error: { code: 'INVALID_RESPONSE' } });
});

test('what a business takes back stays in sight and can only be let go', async () => {
  await change({ do: 'save', isSaved: true });
  world.db(business_products).update({ id: lamp.productId }, { published_revision_id: null });
  expect(await slugsIn(null)).toEqual([undefined]);
  expect(await change({ do: 'create', name: 'Desk' })).toMatchObject({ error: { code: 'PRODUCT_UNAVAILABLE' } });
  expect(await change({ do: 'save', isSaved: false })).toMatchObject({ ok: true });
  expect(await slugsIn(null)).toEqual([]);
});

const [other, create] = [crypto.randomUUID(), { do: 'create', name: 'desk' } as const];
test.each<[code: string, Parameters<typeof change>]>([
  ['VERSION_CONFLICT', [create, { version: 7 }]],
  ['COLLECTION_NAME_TAKEN', [create, { target: null }]],
  ['INVALID_INPUT', [{ do: 'create', name: 'a\tb' }]],
  ['INVALID_INPUT', [{ do: 'create', name: 'x'.repeat(81) }]],
  ['COLLECTION_NOT_FOUND', [{ do: 'sort', collectionId: other, isIn: true }]],
  ['REVISION_CONFLICT', [{ do: 'save', isSaved: true }, { target: productOf('fener', { revisionId: other }) }]],
  ['VARIANT_UNAVAILABLE', [{ do: 'save', isSaved: true }, { target: productOf('fener', { variantId: other }) }]],
])('%s for %j', async (code, given) => {
  dataOf(await change({ do: 'create', name: 'Desk' }, { target: null }));
  expect(await change(...given)).toMatchObject({ ok: false, error: { code } });
});

test('whoever isn’t signed in has no library', async () => {
  expect(await libraryOf('nobody').listCollections(null)).toMatchObject({ error: { code: 'AUTH_REQUIRED' } });
});
