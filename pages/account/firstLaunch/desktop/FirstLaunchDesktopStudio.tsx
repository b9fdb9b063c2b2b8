import { useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useDesktopBehavior } from '#shell/device/useDesktopBehavior.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';

const obstacles = {
  supported: undefined,
  unsupported: 'desktop.startupUnsupported',
  'dev-unavailable': 'desktop.startupDevUnavailable',
  unavailable: 'desktop.startupUnavailable',
} as const;
const openings = [
  { value: 'normal', texts: 'startupNormal' },
  { value: 'tray', texts: 'startupTray' },
] as const;
const endings = [
  { value: 'tray', texts: 'closeTray' },
  { value: 'quit', texts: 'closeQuit' },
] as const;
const destinations = [
  { value: 'last', texts: 'destinationLast' },
  { value: 'feed', texts: 'destinationFeed' },
  { value: 'messages', texts: 'destinationMessages' },
  { value: 'communities', texts: 'destinationCommunities' },
] as const;
type Texts = (typeof openings | typeof endings | typeof destinations)[number]['texts'];

/** A choice is marked once the host has taken it. */
export function FirstLaunchDesktopStudio() {
  const { t } = useTranslation('firstLaunch');
  const { behavior, isBusy, launch, behave } = useDesktopBehavior();
  const [fault, setFault] = useState<'startupUpdate' | 'preferenceUpdate'>();
  const canStart = behavior.startupCapability === 'supported';
  const hasNoTray = behavior.isKnown && !behavior.trayAvailable;
  const obstacle = obstacles[behavior.startupCapability];

  async function attempt(change: Promise<boolean>, otherwise: 'startupUpdate' | 'preferenceUpdate') {
    setFault(undefined);
    if (!(await change)) setFault(otherwise);
  }
  const change = (wanted: Parameters<typeof behave>[0]) => void attempt(behave(wanted), 'preferenceUpdate');
  const describe = <Value extends string>({ value, texts }: { value: Value; texts: Texts }) => ({
    value,
    label: t(`desktop.${texts}`),
    hint: t(`desktop.${texts}Hint`),
  });
  return (
    <>
      <section>
        <GroupHeading hint={t('desktop.startupDescription')}>{t('desktop.startupLegend')}</GroupHeading>
        <Switch
          label={t('desktop.launchAtStartup')}
          hint={
            <>
              {t('desktop.launchAtStartupHint')}
              {behavior.isKnown && obstacle && <b role="status">{` ${t(obstacle)}`}</b>}
            </>
          }
          disabled={!canStart || isBusy}
          checked={canStart && behavior.launchAtStartup}
          onChange={isOn => void attempt(launch(isOn), 'startupUpdate')}
        />
        <p className="account-desk-opening">{t('desktop.startupVisibilityHint')}</p>
        <ChoiceCards
          className="account-setup-two"
          label={t('desktop.startupVisibilityLegend')}
          disabled={!canStart || !behavior.launchAtStartup || isBusy}
          value={behavior.startupVisibility}
          onChange={startupVisibility => change({ startupVisibility })}
          options={openings.map(describe)}
        />
      </section>
      <section>
        <GroupHeading hint={t(hasNoTray ? 'desktop.trayUnavailable' : 'desktop.closeDescription')}>
          {t('desktop.closeLegend')}
        </GroupHeading>
        <ChoiceCards
          // A card that comes later would leave the Tab key with another than the chosen one.
          key={String(behavior.trayAvailable)}
          className="account-setup-two"
          label={t('desktop.closeLegend')}
          disabled={isBusy}
          value={behavior.closeBehavior}
          onChange={closeBehavior => change({ closeBehavior })}
          options={endings.filter(({ value }) => value === 'quit' || behavior.trayAvailable).map(describe)}
        />
      </section>
      <section>
        <GroupHeading hint={t('desktop.destinationDescription')}>{t('desktop.destinationLegend')}</GroupHeading>
        <ChoiceCards
          className="account-setup-two"
          label={t('desktop.destinationLegend')}
          disabled={isBusy}
          value={behavior.startupDestination}
          onChange={startupDestination => change({ startupDestination })}
          options={destinations.map(describe)}
        />
      </section>
      {fault && (
        <p role="alert" className="account-setup-fault">
          {t(`desktop.error.${fault}`)}
        </p>
      )}
    </>
  );
}
