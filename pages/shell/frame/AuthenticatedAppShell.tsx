import { type ReactNode, useRef } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { SlotPlace } from '../kernel/SlotPlace.tsx';
import { banners, docks } from './framePlaces.ts';
import { GlobalSidebar } from './GlobalSidebar.tsx';
import type { Person } from './person.ts';
import { useResponsiveLayout } from './responsiveLayout.ts';
import { WebTabBar } from './WebTabBar.tsx';
import './AuthenticatedAppShell.css';

interface AuthenticatedAppShellProps {
  person: Person;
  /** The title bar. */
  header: ReactNode;
  /** For panels that bring their own navigation: no sidebar, and nothing above the content. */
  isPanel?: boolean;
  onLogout: () => void;
  children: ReactNode;
}

/** The frame around every screen of a signed-in person. */
export function AuthenticatedAppShell({ person, header, isPanel, onLogout, children }: AuthenticatedAppShellProps) {
  const { t } = useTranslation('navigation');
  const layout = useResponsiveLayout();
  const content = useRef<HTMLDivElement>(null);
  return (
    <div className="shell-frame" data-shell-mode={isPanel ? 'panel' : 'app'} data-layout={layout}>
      {!isPanel && (
        <>
          <button type="button" className="shell-skip-link" onClick={() => content.current?.focus()}>
            {t('sidebar.skipToContent')}
          </button>
          {layout !== 'compact' && <GlobalSidebar person={person} compact={layout === 'medium'} onLogout={onLogout} />}
        </>
      )}
      <div className="shell-frame-column">
        {header}
        <SlotPlace
          slot={banners}
          props={{ person }}
          which={({ isAbovePanels }) => !isPanel || isAbovePanels === true}
          broken={null}
        />
        <div ref={content} id="zuvan-main-content" className="shell-content" tabIndex={-1}>
          {children}
        </div>
        <SlotPlace slot={docks} props={{}} broken={null} />
        {layout === 'compact' && <WebTabBar person={person} onLogout={onLogout} />}
      </div>
    </div>
  );
}
