import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import type { FriendPerson } from '../../relations/friendState.ts';
import { PersonTile } from './PersonTile.tsx';

interface PersonToWriteProps {
  person: FriendPerson;
  note?: string | undefined;
  onWrite(userId: string): void;
}

/** Somebody who is no friend, for whoever comes to write. */
export function PersonToWrite({ person, note, onWrite }: PersonToWriteProps) {
  const { t } = useTranslation('common');
  const { t: tFeed } = useTranslation('feed');
  const write = () => onWrite(person.userId);
  return (
    <PersonTile
      person={person}
      note={note}
      label={tFeed('homeRails.messageFriend', { name: person.displayName })}
      onOpen={write}
    >
      <Button size="s" icon="send" onClick={write}>
        {t('profile.message')}
      </Button>
    </PersonTile>
  );
}
