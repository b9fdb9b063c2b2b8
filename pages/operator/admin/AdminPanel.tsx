import { writeNumber } from '#i18n/languages/writeNumber.ts';
import '#i18n/locales/runningEnglish.ts';
import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { inParts } from '#core/values/inParts.ts';
import { keysOf } from '#core/values/keysOf.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { Place, PlaceOf } from '#shell/navigation/places.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page, Panel } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Stats } from '#ui/lists/Stats.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { adminReads, isForbidden, type Period } from './adminReads.ts';
import { type AdminSection, type DailyRecord, sections } from './adminRecords.ts';
import { DailyRecords } from './parts/DailyRecords.tsx';
import { StatesPane } from './parts/StatesPane.tsx';
import './AdminPanel.css';

const icons: Readonly<Record<AdminSection, IconName>> = {
  overview: 'grid',
  users: 'smile',
  communities: 'usersThree',
  live: 'live',
  business: 'package',
  finance: 'wallet',
  system: 'settings',
};
const order = keysOf(sections);
const inOneStrip = 4;

/** How the service does, in numbers. Nothing can be changed here. */
export function AdminPanel({ returnTo }: PlaceOf<'adminPanel'>) {
  const { t, locale } = useTranslation('admin');
  const { t: tCommon } = useTranslation('common');
  const { navigation } = useShell();
  const [wayOut] = useState<Place>(returnTo ?? { view: 'mentionFeed' });
  const leave = () => void navigation.open(wayOut);
  const [section, setSection] = useState<AdminSection>('overview');
  const [turn, setTurn] = useState(0);
  const [opened, setOpened] = useState<DailyRecord & { readonly period: Period }>();
  const overview = useLoaded('overview', adminReads.readOverview);
  if (isForbidden(overview)) {
    return (
      <Page ref={takeLostFocus} tabIndex={-1} label={t('title')}>
        <EmptyRoom scene="door" title={t('denied')} verb={tCommon('action.back')} onAct={leave} />
      </Page>
    );
  }
  function choose(next: AdminSection) {
    setSection(next);
    setOpened(undefined);
  }
  const names: readonly (typeof sections.overview)[number][] = sections[section];
  return (
    <>
      <Panel label={t('title')} className="operator-admin-sections">
        <h2>{t('title')}</h2>
        <PathNav label={t('title')} next="page">
          {order.map(one => (
            <PathItem key={one} icon={icons[one]} current={one === section} onClick={() => choose(one)}>
              {t(`section.${one}`)}
            </PathItem>
          ))}
        </PathNav>
      </Panel>
      <Page ref={takeLostFocus} tabIndex={-1} label={t(`section.${section}`)}>
        <PageHeader
          title={t(`section.${section}`)}
          actions={
            <>
              <Button
                icon="refresh"
                onClick={() => {
                  overview.reload();
                  setTurn(turn + 1);
                }}
              >
                {t('refresh')}
              </Button>
              <Button kind="quiet" onClick={leave}>
                {tCommon('action.back')}
              </Button>
            </>
          }
        />
        <ScrollArea>
          <div className="operator-admin-page">
            <WhenLoaded loaded={overview} skeleton={<Skeleton rows={2} />}>
              {numbers => (
                <>
                  {inParts(names, inOneStrip).map(shown => (
                    <Stats
                      key={shown[0]}
                      rows={shown.map(name => ({
                        label: t(`kind.${name}`),
                        value: writeNumber(numbers[name], locale),
                      }))}
                    />
                  ))}
                  <p>{t('checked', { time: dateTimeService.formatCompactDateTime(numbers.databaseCheckedAt) })}</p>
                </>
              )}
            </WhenLoaded>
            {section !== 'overview' && (
              <DailyRecords key={`${section} ${turn}`} section={section} opened={opened} onOpen={setOpened} />
            )}
          </div>
        </ScrollArea>
      </Page>
      {opened && (
        <StatesPane key={`${opened.day} ${opened.kind}`} record={opened} onClose={() => setOpened(undefined)} />
      )}
    </>
  );
}
