import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { voiceSession } from '../../session/voiceSession.ts';
import { PersonTile } from './PersonTile.tsx';
import './Stage.css';

/** Everybody who is in the room with the person. Each tile follows its own person. */
export function Stage() {
  const { t } = useTranslation('voice');
  const identities = useShellValue(
    shell => shell.use(voiceSession),
    ({ participants }) => participants.map(({ identity }) => identity),
  );
  return (
    <ul className="voice-stage" aria-label={t('room.people')} style={{ '--columns': countColumns(identities.length) }}>
      {identities.map(identity => (
        <li key={identity}>
          <PersonTile identity={identity} />
        </li>
      ))}
    </ul>
  );
}

/** Rows and columns stay about as many as each other. */
export const countColumns = (people: number): number => Math.min(5, Math.ceil(Math.sqrt(people)));
