import { type ComponentType, useState } from 'react';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Drawer } from '#ui/layers/Drawer.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { ApplicationGates, StudioReadiness } from './dialogs/Checklists.tsx';
import { usePlanning } from './frame/planningContext.ts';
import { useSaveFile } from './frame/useSaveFile.ts';
import type { ViewName } from './frame/views.ts';
import { PlanningPlaces } from './PlanningPlaces.tsx';
import { ActionLimits } from './views/ActionLimits.tsx';
import { CampaignLinks } from './views/CampaignLinks.tsx';
import { ChangeLog, SaveLog } from './views/ChangeLog.tsx';
import { BeginPeriod, ContentCalendar } from './views/ContentCalendar.tsx';
import { Finance } from './views/Finance.tsx';
import { AddObservation, Growth } from './views/Growth.tsx';
import { Measurements } from './views/Measurements.tsx';
import { AddRecord, Operations } from './views/Operations.tsx';
import { Overview } from './views/Overview.tsx';
import { Programs } from './views/Programs.tsx';
import { RecordsOfStages } from './views/RecordTable.tsx';
import { Sources } from './views/Sources.tsx';
import { Team } from './views/Team.tsx';
import './PlanningView.css';

const Applications = () => <RecordsOfStages stages={['application', 'profile', 'social', 'ai', 'eligibility']} />;
const Campaigns = () => <RecordsOfStages stages={['offer', 'contract', 'campaign']} />;
const Live = () => <RecordsOfStages stages={['live', 'performance']} />;

function ShowGates() {
  const { t, show } = usePlanning();
  return <Button onClick={() => show(<ApplicationGates />)}>{t('applicationGates')}</Button>;
}
function ShowReadiness() {
  const { t, show } = usePlanning();
  return <Button onClick={() => show(<StudioReadiness />)}>{t('studioReadiness')}</Button>;
}

/** Each view, and what one begins there. */
const views: Readonly<Record<ViewName, readonly [View: ComponentType, Action?: ComponentType]>> = {
  overview: [Overview],
  growth: [Growth, AddObservation],
  calendar: [ContentCalendar, BeginPeriod],
  utm: [CampaignLinks],
  operations: [Operations, AddRecord],
  programs: [Programs],
  applications: [Applications, ShowGates],
  campaigns: [Campaigns],
  health: [Measurements],
  live: [Live, ShowReadiness],
  finance: [Finance],
  team: [Team],
  security: [ActionLimits],
  audit: [ChangeLog, SaveLog],
  sources: [Sources],
};

/** The open view of the plan. */
export function PlanningView() {
  const { t, view, isNarrow, isLost, unread, forgetUnread } = usePlanning();
  const saveFile = useSaveFile();
  const [isMenuOpen, setMenuOpen] = useState(false);
  const [View, Action] = views[view];
  return (
    <section className="planning-view" aria-label={t(`view.${view}`)}>
      <header>
        {isNarrow && <IconButton icon="list" label={t('openMenu')} onClick={() => setMenuOpen(true)} />}
        <h2>{t(`view.${view}`)}</h2>
        {Action && <Action />}
      </header>
      {isNarrow && (
        <Drawer
          open={isMenuOpen}
          side="left"
          label={t('viewsAria')}
          className="planning-drawer"
          onClose={() => setMenuOpen(false)}
        >
          <PlanningPlaces onGo={() => setMenuOpen(false)} />
        </Drawer>
      )}
      {isLost && (
        <Notice tone="warning" icon="warning">
          {t('notKept')}
        </Notice>
      )}
      {unread && (
        <Notice
          tone="warning"
          icon="warning"
          action={{
            label: t('saveFile'),
            onSelect: async () => (await saveFile('zuvan-plan-unreadable.json', unread)) && forgetUnread(),
          }}
        >
          {t('unreadPlan')}
        </Notice>
      )}
      <ScrollArea key={view}>
        <View />
      </ScrollArea>
    </section>
  );
}
