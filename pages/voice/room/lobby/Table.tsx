import type { VoicePerson } from '#shell/navigation/badgeFacts.ts';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import cups from './cups.svg?raw';
import wall from './wall.svg?raw';

const seats = 6;
const tones = ['success', 'info', 'rose', 'ember'];

const Drawing = ({ of }: { of: string }) => (
  <svg
    viewBox="0 -16 560 232"
    preserveAspectRatio="xMidYMax slice"
    aria-hidden="true"
    // biome-ignore lint/security/noDangerouslySetInnerHtml: the drawings come with the application
    dangerouslySetInnerHTML={{ __html: of }}
  />
);

/** Those who are inside sit at a table. */
export const Table = ({ people }: { people: readonly VoicePerson[] }) => (
  <div className="voice-table">
    <Drawing of={wall} />
    <ul>
      {people.slice(0, seats).map(({ identity, name }, at) => (
        <li key={identity} data-tint={tones[at % tones.length]}>
          <MemberAvatar userId={identity} displayName={name} size={72} />
        </li>
      ))}
    </ul>
    <Drawing of={cups} />
  </div>
);
