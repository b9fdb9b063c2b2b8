import { expect, test } from 'vitest';
import { defaultCommunityTypeSettings } from '../../records/communityTypeSettings.ts';
import type { CreateCommunityInput } from '../communityDetails.ts';
import { validateCommunityCreate } from './validateCommunity.ts';

const rule = { title: 'Be kind', body: 'Always.', required: true };
const isControlled = (address: string) => address === 'ours';

test.each<[changes: Partial<CreateCommunityInput>, fault: string | undefined]>([
  [{ name: 'x'.repeat(80), description: 'x'.repeat(500), iconUrl: 'ours', rules: Array(10).fill(rule) }, undefined],
  [{ description: null, iconUrl: '', templateId: null, defaultNotificationLevel: 'none' }, undefined],
  [{ creationRequestId: '7' }, 'request ID'],
  [{ kind: 'Text' as 'text' }, 'kind'],
  [{ name: ' \n ' }, 'name is required'],
  [{ name: 'x'.repeat(81) }, '80 characters'],
  [{ description: `${'x'.repeat(499)}  ` }, '500 characters'],
  [{ iconUrl: 'theirs' }, 'icon'],
  [{ bannerUrl: 'theirs' }, 'banner'],
  [{ typeSettings: { ...defaultCommunityTypeSettings('text'), extra: 1 } as never }, 'type settings'],
  [{ rulesVersion: '1 2' }, 'version'],
  [{ rules: Array(11).fill(rule) }, 'Add up to 10'],
  [{ rules: [{ ...rule, body: ' ' }] }, 'Add up to 10'],
  [{ rulesEnabled: true, rules: [] }, 'at least one rule'],
  [{ visibility: 'hidden' as 'secret' }, 'visibility'],
  [{ templateId: 'castle' }, 'template'],
])('a community with %j', (changes, fault) => {
  expect(validateCommunityCreate({ name: 'Night shift', ...changes }, isControlled) ?? 'none').toContain(
    fault ?? 'none',
  );
});
