import { expect, test } from 'vitest';
import { sampleMember } from '#communities/rules/sampleCommunity.ts';
import { listNearbyPeople } from './listNearbyPeople.ts';

test('whoever wrote last comes first; nobody is offered themselves, or people who can’t read along', () => {
  const people = ['ada', 'cem', 'dora', 'grace', 'linus'].map(name => sampleMember(name));
  const messages = ['dora', 'grace', 'linus', 'dora', 'a webhook'].map(authorId => ({ authorId }));
  const found = listNearbyPeople({ writerId: 'linus', messages, people, canRead: userId => userId !== 'cem' });
  expect(found.map(({ handle }) => handle)).toEqual(['dora', 'grace', 'ada']);
});
