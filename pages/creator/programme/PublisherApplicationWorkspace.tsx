/*
 * Reads eligibility, state and applications as one result and lets the stage found in them decide
 * which parts show: standing, paths, form and earlier applications. The parts don't change that
 * result themselves. They call reload after sending or on request, and the page is drawn anew from
 * what comes back. The same reload follows a timer and news about applications.
 */
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { liveNowText } from '#live/texts/liveNowText.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { PageHeader } from '#ui/layout/PageHeader.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { HeadingLift } from '#ui/lists/headingLift.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { findStage, hasStudio, readOwnProgram } from './ownProgram.ts';
import { ProgramStanding } from './ProgramStanding.tsx';
import { ApplicationForm } from './parts/ApplicationForm.tsx';
import { OwnApplications } from './parts/OwnApplications.tsx';
import { ProgramFacts } from './parts/ProgramFacts.tsx';
import { ProgramPaths } from './parts/ProgramPaths.tsx';
import { useApplicationNews } from './useApplicationNews.ts';
import './PublisherApplicationWorkspace.css';

/** Whoever waits for an answer sees it without asking. */
const pause = 60_000;

/** Where people read what the program is, see how far they are, apply, and find out what became of it. */
export function PublisherApplicationWorkspace() {
  const { t } = useTranslation('publisher');
  const { t: tLive } = liveNowText.useTexts();
  const { navigation } = useShell();
  // The arrow calls readOwnProgram without arguments, so its default service is used whatever
  // useLoaded hands to its loader.
  const program = useLoaded('program', () => readOwnProgram());
  // 60_000 ms is a minute, so a page left open picks up a decision even when no news of it
  // arrives.
  useLookRegularly(program.reload, pause);
  useReloadAfter(useApplicationNews('creator'), program.reload);
  // Handed on only where hasStudio holds. That includes somebody with canBroadcast false whose
  // profileStatus is set.
  const openStudio = (
    <Button kind="primary" onClick={() => void navigation.open('creatorStudio')}>
      {t('studio.open')}
    </Button>
  );
  // A tabIndex of -1 lets code focus the page without adding a stop for the Tab key. The
  // HeadingLift of 1 raises the headings inside: an h3 in the standing reports level 3 - 1 = 2,
  // right below the h2 that reports level 1.
  return (
    <Page ref={takeLostFocus} tabIndex={-1} label={t('apply.title')}>
      <PageHeader
        back={
          <Button kind="quiet" icon="arrowLeft" onClick={() => void navigation.open('live')}>
            {tLive('title')}
          </Button>
        }
      />
      <ScrollArea>
        <HeadingLift value={1}>
          <div className="creator-program-columns">
            <article>
              <header className="creator-program-about">
                <h2 aria-level={1}>{t('apply.title')}</h2>
                <p>{t('apply.lede')}</p>
              </header>
              <WhenLoaded loaded={program} skeleton={<Skeleton shape="card" rows={2} />}>
                {own => {
                  // Passing all of own lets the status of the first application go before the
                  // standing. With 'additional_information_required' there, and neither a ban,
                  // canBroadcast nor a suspended or revoked standing, the stage is 'action'.
                  const stage = findStage(own);
                  const { eligibility, applications } = own;
                  // Being eligible isn't enough, since a member, an application in review and an
                  // approved one need no other. 'action' passes, so that a request can be answered
                  // with the sent fields filled in, and so does 'closed', for another try.
                  const mayApply = eligibility.eligible && !['member', 'review', 'approved'].includes(stage);
                  return (
                    <>
                      <ProgramStanding
                        stage={stage}
                        state={own.state}
                        mayApply={eligibility.eligible}
                        action={hasStudio(own.state) && openStudio}
                      />
                      {stage !== 'member' && stage !== 'banned' && (
                        <ProgramPaths eligibility={eligibility} onRefresh={program.reload} />
                      )}
                      {mayApply && (
                        <ApplicationForm
                          sent={stage === 'action' ? applications[0] : undefined}
                          onAnswered={program.reload}
                        />
                      )}
                      {applications.length > 0 && <OwnApplications applications={applications} />}
                    </>
                  );
                }}
              </WhenLoaded>
            </article>
            <ProgramFacts />
          </div>
        </HeadingLift>
      </ScrollArea>
    </Page>
  );
}
