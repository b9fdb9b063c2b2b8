import { useState } from 'react';
import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Heard } from '#ui/controls/Heard.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { ListHeading } from '#ui/lists/ListHeading.tsx';
import type { MeetingParticipant } from '../model/meetingSessionSnapshot.ts';
import { meetingSession } from '../session/meetingSession.ts';
import { MeetingWaitingQueue } from '../waiting/MeetingWaitingQueue.tsx';
import { PersonRow } from './parts/PersonRow.tsx';
import { RaisedHands } from './RaisedHands.tsx';
import './MeetingPeoplePanel.css';

const groupOf = {
  host: 'host',
  cohost: 'host',
  speaker: 'speaker',
  participant: 'participant',
  viewer: 'viewer',
  guest: 'viewer',
} as const;
const groups = ['host', 'speaker', 'participant', 'viewer'] as const;

/** Who is in the meeting. Raised hands stand above everybody, and whoever waits to come in below. */
export function MeetingPeoplePanel() {
  const { t } = useTranslation('meetings');
  const { participants, canAdmit, roomId } = useShellValue(
    shell => shell.use(meetingSession),
    session => ({
      participants: session.participants,
      canAdmit: session.capabilities.canAdmit,
      roomId: session.context?.roomId,
    }),
  );
  const [search, setSearch] = useState('');
  const wanted = toPlainLetters(search.trim());
  const matches = ({ displayName, username, role }: MeetingParticipant) =>
    toPlainLetters(`${displayName} ${username ?? ''} ${t(`role.${role}`)}`).includes(wanted);
  const shown = Map.groupBy(participants.filter(matches), ({ role }) => groupOf[role]);
  const count = [...shown.values()].reduce((sum, people) => sum + people.length, 0);
  return (
    <>
      <div className="meetings-people-search">
        <SearchInput placeholder={t('people.search')} value={search} onChange={setSearch} />
        <p role="status">
          <Heard>{wanted && t('people.summary', { shown: count, total: participants.length })}</Heard>
        </p>
      </div>
      <RaisedHands />
      <ScrollArea className="meetings-people">
        {groups.map(group => {
          const people = shown.get(group);
          return (
            people && (
              <section key={group} aria-label={t(`people.${group}`)}>
                <ListHeading title={t(`people.${group}`)} count={people.length} />
                <ul>
                  {people.map(person => (
                    <PersonRow key={person.identity} person={person} />
                  ))}
                </ul>
              </section>
            )
          );
        })}
        {!shown.size && wanted && <p className="meetings-people-none">{t('people.none')}</p>}
      </ScrollArea>
      {canAdmit && roomId && <MeetingWaitingQueue roomId={roomId} wanted={wanted} />}
    </>
  );
}
