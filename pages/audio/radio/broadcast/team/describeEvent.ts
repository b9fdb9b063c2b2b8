import type { UiLanguageCode } from '#contract/languages.ts';
import type { RadioTexts } from '#i18n/locales/radioResources.ts';
import type { LateTranslator } from '#i18n/translation/createLateTexts.ts';
import { joinLabel } from '#i18n/translation/joinLabel.ts';

const statuses = ['live', 'ended', 'cancelled'] as const;

/** "Listener <id>: mute", "Assigned <id> as host", "Removed <id> from host" */
const aboutSomebody = /^(Listener|Assigned|Removed) (\S+?)(?::| as| from) (\w+)$/;

const doings = new Map<string | undefined, keyof RadioTexts>([
  ['mute', 'audience.muted'],
  ['unmute', 'history.unmuted'],
  ['remove', 'history.removed'],
  ['producer', 'team.producer'],
  ['host', 'team.host'],
  ['co_host', 'team.co_host'],
]);

interface WrittenEvent {
  readonly type: string;
  readonly reason?: string | null | undefined;
}

interface Reader {
  readonly t: LateTranslator<RadioTexts>;
  readonly locale: UiLanguageCode;
  nameOf(userId: string): string;
}

/** Says in the reader's language what the backend has written down. What nobody foresaw stays as it is. */
export function describeEvent({ type, reason }: WrittenEvent, { t, locale, nameOf }: Reader): string {
  if (type === 'radio_session_create') return t('history.planned');
  if (type === 'radio_session_update') return t('history.changed');
  const status = type === 'radio_session_status' && statuses.find(one => reason?.endsWith(` ${one}`));
  if (status) return t(`history.${status}`);
  const [, verb, userId, what] = aboutSomebody.exec(reason ?? '') ?? [];
  const doing = verb === 'Removed' ? 'history.left' : doings.get(what);
  // None of these texts has a placeholder.
  if (userId && doing) return joinLabel(t(doing as 'history.left'), nameOf(userId), locale);
  return reason || type.replaceAll('_', ' ');
}
