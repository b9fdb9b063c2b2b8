import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { radioText } from '../parts/radioText.ts';
import type { Station } from '../parts/station.ts';
import { WhenOnStation } from '../parts/WhenOnStation.tsx';

export function AnnouncementsSection({ station: { about } }: { station: Station }) {
  const { t } = radioText.useTexts();
  const shell = useShell();
  return (
    <WhenOnStation loaded={about}>
      {({ announcements }) => {
        if (!announcements.length)
          return <EmptyRoom scene="letterbox" title={t('announcements.empty')} text={t('announcements.emptyHint')} />;
        return announcements.map(({ id, authorUserId, body, publishedAt }) => {
          const author = (authorUserId && findPerson(shell, authorUserId)?.displayName) || t('section.hosts');
          return (
            <article key={id}>
              <p className="audio-about">{renderLinkedText(body)}</p>
              <p className="audio-hint">{`${author} · ${dateTimeService.formatCompactDateTime(publishedAt)}`}</p>
            </article>
          );
        });
      }}
    </WhenOnStation>
  );
}
