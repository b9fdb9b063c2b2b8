import { expect, test } from 'vitest';
import { sampleCommunity, sampleMember } from '#communities/rules/sampleCommunity.ts';
import { rankFriendSuggestions } from './rankFriendSuggestions.ts';

const nowMs = Date.parse('2026-03-31T12:00:00Z');
const mention = (age: number, authorId = 'grace') => ({
  createdAt: new Date(nowMs - age).toISOString(),
  authorId,
  mentionedUserIds: [],
  popularityScore: 50,
});
const month = 30 * 86_400_000;
const base = {
  currentUserId: 'linus',
  followedUserIds: [],
  blockedUserIds: [],
  candidates: [sampleMember('linus'), sampleMember('grace'), sampleMember('ada'), sampleMember('stranger')],
  communities: Array(4).fill(sampleCommunity({ members: ['linus', 'grace', 'ada'].map(id => sampleMember(id)) })),
  accessibleMentions: [...Array(5).fill(mention(0)), mention(month), mention(month + 1)],
  nowMs,
};
const rank = (changes: Partial<Parameters<typeof rankFriendSuggestions>[0]>) =>
  rankFriendSuggestions({ ...base, ...changes }).map(({ member, score }) => `${member.userId} ${score}`);

test('people of the same communities are ranked by what connects them', () => {
  expect(rank({})).toEqual(['grace 116', 'ada 76']);
  expect(rank({ limit: 0 })).toEqual(['grace 116']);
  expect(rank({ blockedUserIds: ['grace'], followedUserIds: ['ada'] })).toEqual([]);
});

test('two people without a role have no role in common', () => {
  const members = ['linus', 'grace'].map(id => ({ ...sampleMember(id), roleId: '' }));
  const [first] = rankFriendSuggestions({
    ...base,
    candidates: members,
    communities: [sampleCommunity({ members })],
    accessibleMentions: [],
  });
  expect(first?.reasons).toEqual(['1 mutual community']);
});
