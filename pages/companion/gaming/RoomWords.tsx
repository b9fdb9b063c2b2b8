import { nameFiles } from '#chat/text/nameFiles.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { PersonInRoom } from '../call/runningRoom.ts';
import type { RoomWord } from './useRoomWords.ts';

export function RoomWords({ words, people }: { words: readonly RoomWord[]; people: readonly PersonInRoom[] }) {
  const { t } = useTranslation('messaging');
  return (
    <ol aria-live="polite">
      {words.map(({ id, authorId, body }) => (
        <li key={id}>
          <strong>{people.find(({ userId }) => userId === authorId)?.displayName.split(' ')[0]}</strong>{' '}
          {nameFiles(t, body)}
        </li>
      ))}
    </ol>
  );
}
