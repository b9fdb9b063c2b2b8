/*
 * Lists the people in a voice room, each with avatar, name and the state of their microphone. It
 * keeps no state and draws what it is given, in the order given.
 */
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { VoicePerson } from '#shell/navigation/badgeFacts.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import './VoicePeople.css';

interface VoicePeopleProps {
  people: readonly VoicePerson[];
  label: string;
}

/** Who is in a voice room, below its channel. */
export function VoicePeople({ people, label }: VoicePeopleProps) {
  const { t } = useTranslation('messaging');
  return (
    <ul className="communities-voice-people" aria-label={label}>
      {people.map(({ identity, name, isSpeaking = false, isMicrophoneEnabled = true }) => {
        // Speaking counts only with the microphone on: isSpeaking true and isMicrophoneEnabled
        // false gives the muted icon and no highlight. If the microphone's state is missing it
        // counts as on, so nobody is shown as muted without being reported so.
        const isHeard = isSpeaking && isMicrophoneEnabled;
        return (
          <li key={identity} data-speaking={isHeard}>
            <MemberAvatar userId={identity} displayName={name} size={18} imageAlt="" speaking={isHeard} />
            <span>{name}</span>
            {isHeard && <Icon name="microphone" size={13} filled />}
            {!isMicrophoneEnabled && <Icon name="micOff" size={13} title={t('redesign.muted')} />}
          </li>
        );
      })}
    </ul>
  );
}
