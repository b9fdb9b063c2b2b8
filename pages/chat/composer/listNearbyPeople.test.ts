import { expect, test } from 'vitest';
import { sampleMember } from '#communities/rules/sampleCommunity.ts';
import { listNearbyPeople } from './listNearbyPeople.ts';

test('whoever wrote last comes first; nobody is offered themselves, people who can’t read along, or whom they have blocked', () => {
  const people = ['ada', 'ben', 'cem', 'dora', 'grace', 'linus'].map(name => sampleMember(name));
  const messages = ['dora', 'grace', 'linus', 'dora', 'a webhook'].map(authorId => ({ authorId }));
  const canRead = ({ userId }: { userId: string }) => userId !== 'cem';
  const found = listNearbyPeople({ writerId: 'linus', messages, people, blocked: ['ben'], canRead });
  expect(found.map(({ handle }) => handle)).toEqual(['dora', 'grace', 'ada']);
});
