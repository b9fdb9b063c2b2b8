import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { GoLiveButton } from '#live/liveNow/GoLiveButton.tsx';
import { liveNowText } from '#live/texts/liveNowText.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { publisherProgramService } from '../programme/publisherProgramService.ts';
import { BroadcasterSchedulePanel } from '../schedule/BroadcasterSchedulePanel.tsx';
import { DashboardOverview } from './parts/DashboardOverview.tsx';
import { LastStreamStats } from './parts/LastStreamStats.tsx';
import './PublisherDashboardWorkspace.css';

/** Where those in the program see how they do, and go on from. */
export function PublisherDashboardWorkspace() {
  const { t } = useTranslation('publisher');
  const { t: tLive } = liveNowText.useTexts();
  const { navigation, userId } = useShell();
  const program = useLoaded(userId, publisherProgramService.getProgramState);
  const openApplication = () => void navigation.open('publisherApplication');
  return (
    <Page label={t('dash.title')}>
      <PageHeader
        title={
          <Button kind="quiet" icon="arrowLeft" onClick={() => void navigation.open('live')}>
            {tLive('title')}
          </Button>
        }
        actions={
          <Button kind="quiet" onClick={openApplication}>
            {t('dash.application')}
          </Button>
        }
      />
      <ScrollArea>
        <WhenLoaded loaded={program} skeleton={<Skeleton shape="card" rows={3} />}>
          {({ canBroadcast, accountKind }) =>
            canBroadcast ? (
              <div className="creator-dashboard">
                <header>
                  <h2>{t('dash.title')}</h2>
                  <Tag tone="accent">{t(accountKind === 'publisher' ? 'dash.publisher' : 'dash.creator')}</Tag>
                  <GoLiveButton />
                </header>
                <DashboardOverview />
                <BroadcasterSchedulePanel userId={userId} isOwn />
                <LastStreamStats />
              </div>
            ) : (
              <EmptyRoom
                scene="door"
                title={t('dash.closedTitle')}
                text={t('dash.closedText')}
                verb={t('dash.viewApplication')}
                onAct={openApplication}
              />
            )
          }
        </WhenLoaded>
      </ScrollArea>
    </Page>
  );
}
