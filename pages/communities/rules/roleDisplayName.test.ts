import { expect, test } from 'vitest';
import type { createTranslator } from '#i18n/translation/createTranslator.ts';
import { firstRoles } from '#local/backend/modules/communities/permissions.ts';
import { roleDisplayName } from './roleDisplayName.ts';

test('every role that a new community begins with has a translation, until somebody renames it', () => {
  const marked = ((key: string) => `${key}!`) as ReturnType<typeof createTranslator<'messaging'>>;
  const roles = Object.values(firstRoles)
    .flat()
    .map(role => ({ name: String(role.name), systemKey: role.system_key as 'owner' | null }));
  const translated = (all: typeof roles) => all.filter(role => roleDisplayName(role, marked).endsWith('!'));
  expect(translated(roles)).toEqual(roles);
  expect(translated(roles.map(role => ({ ...role, name: `Our ${role.name}` })))).toEqual([]);
});
