import type { Translator } from '#i18n/locales/messages.ts';
import type { Option } from '#ui/choices/option.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import type { roleManagementCopy } from '../roleManagementCopy.ts';

/** Colours that can be told apart, in the light and in the dark. A new role takes the first. */
export const ROLE_COLOR_PALETTE = [
  '#0e8f87',
  '#2f9e5b',
  '#8a9a1e',
  '#c98a00',
  '#d9601a',
  '#cf3b49',
  '#c4508c',
  '#8d5cc9',
  '#5468d4',
  '#2b86c5',
  '#6b7f8b',
] as const;

/** The stored values of the icons that a role can have, and what is drawn for them. */
const ROLE_ICON_OPTIONS = [
  { value: '', icon: 'tag' },
  { value: 'user', icon: 'user' },
  { value: 'lock', icon: 'shieldCheck' },
  { value: 'headphones', icon: 'headphones' },
  { value: 'microphone', icon: 'microphone' },
] as const satisfies readonly { value: string; icon: IconName }[];

type RoleIconOption = (typeof ROLE_ICON_OPTIONS)[number];

/** Others than this version may have given the role an icon that it doesn't know. */
export const findRoleIcon = (icon = ''): RoleIconOption =>
  ROLE_ICON_OPTIONS.find(({ value }) => value === icon) ?? ROLE_ICON_OPTIONS[1];

export function describeRoleIcons(
  t: Translator<'community'>,
  tMessaging: Translator<'messaging'>,
  copy: ReturnType<typeof roleManagementCopy>,
): readonly Option<RoleIconOption['value']>[] {
  const labels: Record<RoleIconOption['value'], string> = {
    '': t('roles.icon.none'),
    user: tMessaging('role.member'),
    lock: t('roles.icon.shield'),
    headphones: t('sidebar.audio'),
    microphone: copy.radioHost,
  };
  return ROLE_ICON_OPTIONS.map(option => ({ ...option, label: labels[option.value] }));
}
