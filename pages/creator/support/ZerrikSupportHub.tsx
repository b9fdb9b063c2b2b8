/*
 * Lays out the project's page: a head with the cover, the way back, the name and the support
 * links, then the details with the wall of notes at their end. It keeps no state and loads no
 * notes itself; `SupportNotesWall` does that, and `ProjectSupport` picks the links to show.
 */
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { takeLostFocus } from '#ui/surroundings/takeFocus.ts';
import { ProjectSupport } from './ProjectSupport.tsx';
import { SupportNotesWall } from './SupportNotesWall.tsx';
import { supportHubText } from './supportHubText.ts';
import './ZerrikSupportHub.css';

/** The page of the project that the service supports, with what people write to it. No money is moved here. */
export function ZerrikSupportHub() {
  const { t } = supportHubText.useTexts();
  // The way back names `discovery` as its target and doesn't retrace earlier steps, so it also
  // serves somebody who came straight to the page's address.
  const { navigation } = useShell();
  // With a `tabIndex` of -1 the page can be focused from code without becoming a stop for the Tab
  // key. `takeLostFocus` is given the element as its ref and depends on that.
  return (
    <Page ref={takeLostFocus} tabIndex={-1} label={t('aria')} className="creator-hub">
      <ScrollArea>
        <section className="creator-hub-head" aria-label={t('summary')}>
          <PlaceCover seed="zerrik" height="page" />
          <Button kind="quiet" icon="chevronLeft" onClick={() => void navigation.open('discovery')}>
            {t('back')}
          </Button>
          <div>
            <h1>ZERRIK</h1>
            <small>@zerrik</small>
            <Tag size="m">{t('project')}</Tag>
          </div>
          <p className="creator-hub-intro">{t('lede')}</p>
          <ProjectSupport />
        </section>
        <section className="creator-hub-details" aria-label={t('details')}>
          {(['roadmap', 'media'] as const).map(part => (
            <section key={part} aria-label={t(part)}>
              <GroupHeading hint={t('pending')}>{t(part)}</GroupHeading>
            </section>
          ))}
          <SupportNotesWall />
        </section>
      </ScrollArea>
    </Page>
  );
}
