import { expect, test } from 'vitest';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { business_product_discussion_entries } from '#local/backend/modules/business/discussions.ts';
import { organization_members } from '#local/backend/modules/business/teams.ts';
import { addWorkshop } from '#local/backend/world/build/addWorkshop.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { workshop } from '#local/backend/world/products.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { steadyId } from '#local/backend/world/steadyId.ts';
import { type AnswerState, createQuestionInboxClient } from './questionInboxClient.ts';

const world = openSmallWorld();

test('those who speak for a business see which questions still wait for it', async () => {
  addWorkshop(world.db);
  const { organization_id } = workshop;
  const team = { ada: 'organization_owner', dora: 'analyst' } as const;
  for (const [name, role] of Object.entries(team)) {
    const user_id = smallPeople[name as keyof typeof team].id;
    world.db(organization_members).insert({ organization_id, user_id, role });
  }
  const write = (kind: 'question' | 'answer', slug: string, text: string, more = {}) => {
    const product_id = steadyId(`product ${slug}`);
    const reference = { schemaVersion: 1, kind: 'product', productId: product_id } as const;
    return world.db(business_product_discussion_entries).insert({
      kind,
      product_id,
      author_id: smallPeople.cem.id,
      text,
      ...more,
      original_reference: { ...reference, revisionId: crypto.randomUUID(), variantId: null, countryCode: null },
    });
  };
  write('question', 'fener', 'Does it dim?');
  const { id: parent_id } = write('question', 'cable', 'How long is it?');
  write('answer', 'cable', 'Two metres', { parent_id, acting_as: 'business' });
  write('answer', 'cable', 'Long enough', { parent_id });

  const read = (person: 'ada' | 'dora' | 'cem', state: AnswerState | null) =>
    createQuestionInboxClient(sampleBackend(world[person])).getInbox(organization_id, state, 1);
  const list = async (state: AnswerState | null) => dataOf(await read('ada', state)).data.questions;
  expect(await list('unanswered')).toMatchObject([{ questionText: 'Does it dim?', totalAnswerCount: 0 }]);
  expect(await list('answered')).toMatchObject([{ businessAnswerCount: 1, totalAnswerCount: 2 }]);
  expect((await list(null)).map(({ questionText }) => questionText)).toEqual(['How long is it?', 'Does it dim?']);
  for (const person of ['dora', 'cem'] as const) {
    expect(await read(person, null)).toMatchObject({ error: { code: 'PERMISSION_DENIED' } });
  }
});
