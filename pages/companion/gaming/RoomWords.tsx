import type { PersonInRoom } from '../call/runningRoom.ts';
import type { RoomWord } from './useRoomWords.ts';

export const RoomWords = ({ words, people }: { words: readonly RoomWord[]; people: readonly PersonInRoom[] }) => (
  <ol aria-live="polite">
    {words.map(({ id, authorId, body }) => (
      <li key={id}>
        <strong>{people.find(({ userId }) => userId === authorId)?.displayName.split(' ')[0]}</strong> {body}
      </li>
    ))}
  </ol>
);
