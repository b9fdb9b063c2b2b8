import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { runtimeTelemetry } from '#core/logging/runtimeTelemetry.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { GoLiveButton } from '#live/liveNow/GoLiveButton.tsx';
import { Contained } from '#shell/kernel/Contained.tsx';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { PlaceOf } from '#shell/navigation/places.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { findStage, hasStudio } from '../programme/ownProgram.ts';
import { ProgramStanding } from '../programme/ProgramStanding.tsx';
import { publisherProgramService } from '../programme/publisherProgramService.ts';
import { StudioPanel } from './StudioPanel.tsx';
import { listStudioSections } from './studioSections.ts';
import './UnifiedCreatorStudio.css';

/** The home of those in the creator program: how they do, what comes next, and the way live. */
export function UnifiedCreatorStudio({ section }: PlaceOf<'creatorStudio'>) {
  const { t } = useTranslation('publisher');
  const { navigation, userId } = useShell();
  const program = useLoaded(userId, publisherProgramService.getProgramState);
  const state = program.data;
  const isOpen = state !== undefined && hasStudio(state);
  useEffect(() => {
    if (isOpen) runtimeTelemetry.markFirst('first_usable_publisher');
  }, [isOpen]);
  const mayGoLive = state?.canBroadcast !== false;
  const sections = listStudioSections(mayGoLive);
  const { key, load } = sections.find(({ key }) => key === section) ?? sections[0]!;
  if (state && !isOpen) {
    return (
      <Page ref={takeLostFocus} tabIndex={-1} label={t('studio.title')}>
        <EmptyRoom
          scene="door"
          title={t('studio.closedTitle')}
          text={t('studio.closedText')}
          verb={t('studio.viewApplication')}
          onAct={() => void navigation.open('publisherApplication')}
        />
      </Page>
    );
  }
  return (
    <>
      <StudioPanel current={key} mayGoLive={mayGoLive} />
      <Page ref={takeLostFocus} tabIndex={-1} label={t(`studio.${key}`)}>
        <PageHeader
          title={t(`studio.${key}`)}
          subtitle={key === 'overview' && t('studio.about')}
          actions={mayGoLive && <GoLiveButton />}
        />
        <ScrollArea key={key}>
          <div className="creator-home">
            <WhenLoaded loaded={program} skeleton={<Skeleton shape="card" rows={3} />}>
              {state => (
                <HeadingLift value={1}>
                  {!mayGoLive && (
                    <ProgramStanding
                      stage={findStage({ state })}
                      state={state}
                      action={
                        <Button onClick={() => void navigation.open('publisherApplication')}>
                          {t('studio.application')}
                        </Button>
                      }
                    />
                  )}
                  <Contained part={`creatorStudio.${key}`}>
                    <Lazy key={key} load={load} props={{}} />
                  </Contained>
                </HeadingLift>
              )}
            </WhenLoaded>
          </div>
        </ScrollArea>
      </Page>
    </>
  );
}
