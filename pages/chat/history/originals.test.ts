import { expect, test, vi } from 'vitest';
import { createCommunityList } from '#communities/joined/communityList.ts';
import { sampleCommunity } from '#communities/rules/sampleCommunity.ts';
import { createChannelMessages } from './channelMessages.ts';
import { createOriginals } from './originals.ts';
import { sampleMessage } from './sampleMessage.ts';

function open() {
  const communities = createCommunityList({ unplacedLabel: () => '' });
  const messages = createChannelMessages(id => communities.find(id) !== undefined);
  communities.subscribe(messages.forgetUnknown);
  const originals = createOriginals({ communities, messages });
  const workspace = sampleCommunity({ originalSourceReadKey: 'read-1', memberRosterCoverage: 'partial' });
  const frame = {
    key: 'read-1',
    message: sampleMessage(1),
    isCurrent: () => true,
    getWorkspace: () => workspace,
    refresh: vi.fn(async () => workspace as typeof workspace | null),
    retire: vi.fn(),
  };
  const shown = () => messages.of('stars').getSnapshot().messages.length;
  return { communities, originals, frame, shown };
}

test('a community stays on screen for one message as long as that may be read', async () => {
  const { communities, originals, frame, shown } = open();
  expect(originals.show({ ...frame, isCurrent: () => false })).toBe(false);
  expect(originals.show(frame)).toBe(true);
  await originals.refresh();
  expect([communities.getSnapshot().length, shown()]).toEqual([1, 1]);
  frame.refresh.mockResolvedValue(null);
  await originals.refresh();
  expect([communities.getSnapshot().length, shown()]).toEqual([0, 0]);
  expect(frame.retire).toHaveBeenCalledTimes(1);
});

test('whoever is in the community keeps it whole', async () => {
  const { communities, originals, frame } = open();
  originals.show(frame);
  const joined = sampleCommunity();
  communities.replaceCommunities([joined]);
  await originals.refresh();
  expect(communities.getSnapshot()).toEqual([joined]);
  expect(originals.show(frame)).toBe(true);
  expect(communities.getSnapshot()).toEqual([joined]);
});
