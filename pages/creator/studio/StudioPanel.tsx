import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useOwnStream } from '#live/liveNow/useOwnStream.ts';
import { liveNowText } from '#live/texts/liveNowText.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { Panel } from '#ui/layout/Sheet.tsx';
import { forgetPlan } from '../goLive/forgetPlan.ts';
import { listStudioSections, type StudioSectionKey } from './studioSections.ts';
import './StudioPanel.css';

interface StudioPanelProps {
  current: StudioSectionKey | 'broadcast';
  mayGoLive?: boolean;
}

/** All that creators do for their channel, each a step away. */
export function StudioPanel({ current, mayGoLive = true }: StudioPanelProps) {
  const { t } = useTranslation('publisher');
  const { t: tNow } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const shell = useShell();
  const { navigation } = shell;
  const own = useOwnStream();
  const [first, ...others] = listStudioSections(mayGoLive).map(({ key, icon }) => (
    <PathItem
      key={key}
      icon={icon}
      current={key === current}
      onClick={() => void navigation.open({ view: 'creatorStudio', section: key })}
    >
      {t(`studio.${key}`)}
    </PathItem>
  ));
  return (
    <Panel label={t('studio.title')}>
      <header className="creator-panel-head">
        <IconButton icon="arrowLeft" label={tNow('title')} onClick={() => void navigation.open('live')} />
        <h2>{t('studio.title')}</h2>
      </header>
      <PathNav label={t('studio.title')} next={current === 'broadcast' ? 'stage' : 'page'}>
        {first}
        {mayGoLive && (
          <PathItem
            icon="live"
            current={current === 'broadcast'}
            onClick={() => {
              if (current !== 'broadcast') forgetPlan(shell);
              void navigation.open(own ?? { view: 'live', goLive: true });
            }}
          >
            {own ? tNow('account.own') : tLive('studioNav.broadcast')}
          </PathItem>
        )}
        {others}
        <PathItem
          icon="user"
          onClick={() => void navigation.open({ view: 'profile', returnTo: navigation.getSnapshot() })}
        >
          {t('studio.channel')}
        </PathItem>
      </PathNav>
    </Panel>
  );
}
