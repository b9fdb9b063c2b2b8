import type { IconName } from '#ui/icons/drawings.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { PathGroup } from '#ui/layout/PathGroup.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { usePlanning } from './frame/planningContext.ts';
import { controlViews, type ViewName, workViews } from './frame/views.ts';
import './PlanningPlaces.css';

/** The views of the plan, and below them how far it reaches. */
export function PlanningPlaces({ onGo }: { onGo?: () => void }) {
  const { t, plan, view, go, measured } = usePlanning();
  function open(name: ViewName) {
    go(name);
    onGo?.();
  }
  const list = (views: Readonly<Partial<Record<ViewName, IconName>>>) =>
    Object.entries(views).map(([name, icon]) => (
      <PathItem
        key={name}
        icon={icon}
        current={name === view}
        end={name === 'operations' && <small>{plan.records.length}</small>}
        onClick={() => open(name as ViewName)}
      >
        {t(`view.${name as ViewName}`)}
      </PathItem>
    ));
  return (
    <>
      <PathNav label={t('viewsAria')} next="page">
        <ScrollArea overlay>
          <PathGroup title={t('workspace')}>{list(workViews)}</PathGroup>
          <PathGroup title={t('systemControl')}>{list(controlViews)}</PathGroup>
        </ScrollArea>
      </PathNav>
      <footer className="planning-reach">
        <Icon name="lock" size="xs" />
        <p>
          {measured ? t('localAppMeasurement') + t('productionDisconnected') : t('plansLocal')}{' '}
          <button type="button" onClick={() => open('sources')}>
            {t('reviewSources')}
          </button>
        </p>
      </footer>
    </>
  );
}
