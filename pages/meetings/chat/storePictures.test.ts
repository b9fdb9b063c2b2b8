import { expect, test, vi } from 'vitest';
import type { ChannelStorage } from '#chat/sending/channelStorage.ts';
import { failure } from '#core/values/serviceResult.ts';
import { storePictures } from './storePictures.ts';

const owner = { communityId: 'town', channelId: 'hall', authorId: 'ada' };
const pictures = ['first', 'second'].map(name => new File(['?'], name));
const refusal = failure('REFUSED');

test.each<[step: 'store' | 'check']>([['store'], ['check']])(
  'where the second picture of a message is refused (%s), the first doesn’t stay behind',
  async step => {
    const storage = {
      store: async (_: unknown, { name }: File) =>
        step === 'store' && name === 'second' ? refusal : { ok: true, data: { id: name, storagePath: name } },
      check: async ({ id }: { id: string }) => (id === 'second' ? refusal : { ok: true, data: '' }),
      remove: vi.fn(),
    };
    expect(await storePictures(storage as unknown as ChannelStorage, owner, pictures)).toBe(refusal);
    expect(storage.remove.mock.calls).toEqual([[{ id: 'first', storagePath: 'first' }]]);
  },
);
