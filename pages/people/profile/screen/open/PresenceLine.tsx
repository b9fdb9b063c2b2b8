import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Presence } from '#ui/people/Presence.tsx';
import { usePerson } from '../../../card/usePerson.ts';
import type { MemberProfile } from '../../../records/memberProfile.ts';

/** Whether somebody is here, and what they are up to. */
export function PresenceLine({ person, profile }: { person: WorkspaceMember; profile: MemberProfile }) {
  const { t } = useTranslation('messaging');
  const { status, statusText } = usePerson(person, profile);
  return (
    <p className="people-page-presence">
      <Presence status={status} label={t(`presence.${status}`)} />
      {statusText || t(`presence.${status}`)}
    </p>
  );
}
