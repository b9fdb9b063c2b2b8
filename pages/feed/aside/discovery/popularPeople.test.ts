import { expect, test } from 'vitest';
import { sampleMember } from '#communities/rules/sampleCommunity.ts';
import { popularPeople } from './popularPeople.ts';

test('whoever is here or followed comes first, once, and never oneself or somebody blocked', () => {
  const be = (userId: string, status: 'online' | 'idle' | 'dnd' | 'offline') => ({ ...sampleMember(userId), status });
  const communities = [
    { members: [be('me', 'online'), be('cem', 'offline'), be('ada', 'idle'), be('ben', 'dnd')] },
    { members: [be('cem', 'online'), be('blocked', 'online'), be('emil', 'offline'), be('fritz', 'offline')] },
  ];
  const names = popularPeople(communities, 'me', { followed: ['emil'], blocked: ['blocked'] }).map(
    ({ userId }) => userId,
  );
  expect(names).toEqual(['cem', 'ada', 'emil', 'ben', 'fritz']);
});
