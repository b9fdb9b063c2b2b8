import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { MarkAllRead } from './MarkAllRead.tsx';
import { News } from './News.tsx';
import '#shell/surfaces/screens.css';

/** The notifications, with room to read them. */
export function NotificationsRouteSurface() {
  const { t } = useTranslation('feed');
  return (
    <Page>
      <PageHeader icon="bell" title={t('notif.title')} actions={<MarkAllRead />} />
      <ScrollArea>
        <div className="shell-route">
          <News />
        </div>
      </ScrollArea>
    </Page>
  );
}
