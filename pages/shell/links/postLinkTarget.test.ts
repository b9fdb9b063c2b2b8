import { expect, test } from 'vitest';
import { parsePostLinkTarget } from './postLinkTarget.ts';

const [communityId, channelId, messageId] = ['a', 'b', 'c'].map(digit => `${digit}f2b8c1a-5d4e-4f60-9a7b-0c1d2e3f4a5b`);
const message = { communityId, channelId, messageId };
const path = `community/${communityId}/channel/${channelId}/message/${messageId}`;
const post = `https://corvela.example/c/night-sky/posts/${messageId}`;

test.each([
  [` ${post.replace('c-', 'C-')}?from=mail `, { slug: 'night-sky', messageId, canonicalUrl: post }],
  [`zuvan://${path}`, message],
  [`https://corvela.example/${path}`, message],
  [`https://elsewhere.example/${path}`, null],
  [`https://corvela.example/c/Night--Sky/posts/${messageId}`, null],
  ['https://corvela.example/c/night-sky/posts/first', null],
  [`zuvan://c/night-sky/posts/${messageId}`, null],
  ['night-sky', null],
])('%s leads to %j', (link, target) => expect(parsePostLinkTarget(link)).toEqual(target));
