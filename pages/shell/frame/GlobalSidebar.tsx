import { type KeyboardEvent, useRef } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { followMedia } from '#ui/layout/followMedia.ts';
import { arrowStep, arrowStop, useOneTabStop } from '#ui/layout/oneTabStop.ts';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { SlotPlace } from '../kernel/SlotPlace.tsx';
import { deviceChoices } from '../notices/deviceChoices.ts';
import { sidebarFoot, sidebarPieces } from './framePlaces.ts';
import type { Person } from './person.ts';
import { AccountRow } from './sidebar/AccountRow.tsx';
import { Destinations } from './sidebar/Destinations.tsx';
import './GlobalSidebar.css';

const hasLittleRoom = followMedia('(width < 1280px)');

interface GlobalSidebarProps {
  person: Person;
  /** Compact whatever the person has chosen, and without a way to change that. */
  compact?: boolean;
  onLogout: () => void;
}

/** The places that can be reached from everywhere. */
export function GlobalSidebar({ person, compact = false, onLogout }: GlobalSidebarProps) {
  const { t } = useTranslation('navigation');
  const column = useRef<HTMLElement>(null);
  useOneTabStop(column);
  const chosen = useStoreValue(deviceChoices.sidebarMode);
  const fitting = useStoreValue(hasLittleRoom) ? 'compact' : 'wide';
  const isCompact = compact || (chosen ?? fitting) === 'compact';

  const toggleLabel = isCompact ? t('sidebar.expand') : t('sidebar.collapse');
  const toggle = !compact && (
    <button
      key="toggle"
      type="button"
      className="shell-sidebar-toggle"
      data-arrow-stop
      aria-label={toggleLabel}
      aria-expanded={!isCompact}
      aria-controls="global-sidebar-content"
      data-tooltip={toggleLabel}
      data-tooltip-side="right"
      onClick={() => deviceChoices.sidebarMode.choose(isCompact ? 'wide' : 'compact')}
    >
      <Icon name={isCompact ? 'panelExpand' : 'panelCollapse'} size="sm" />
    </button>
  );
  const places = (
    <ScrollArea key="places" overlay id="global-sidebar-content">
      <nav aria-label={t('sidebar.mainNavigation')} className="shell-sidebar-destinations">
        <div className="shell-sidebar-brand">
          <BrandMark />
          <span>Corvela</span>
        </div>
        <Destinations compact={isCompact} />
      </nav>
      <SlotPlace slot={sidebarPieces} props={{ compact: isCompact }} />
    </ScrollArea>
  );
  return (
    <aside
      ref={column}
      className="shell-sidebar global-app-sidebar"
      data-navigation-mode={isCompact ? 'compact' : 'wide'}
      aria-label={t('sidebar.navigation')}
      onKeyDown={moveAround}
    >
      {/* Keyed, so that the button keeps the focus when it changes its place. */}
      {isCompact ? [places, toggle] : [toggle, places]}
      <SlotPlace slot={sidebarFoot} props={{ compact: isCompact }} />
      {/* Whoever is stuck finds it in the same place, however many communities lie above. */}
      <div className="shell-sidebar-destinations">
        <Destinations compact={isCompact} only="helpSupport" />
      </div>
      <AccountRow compact={isCompact} person={person} onLogout={onLogout} />
    </aside>
  );
}

/** As in other columns, but here both ends meet. */
function moveAround(event: KeyboardEvent<HTMLElement>): void {
  const step = arrowStep(event);
  const stops = Array.from(event.currentTarget.querySelectorAll<HTMLButtonElement>(arrowStop)).filter(
    stop => !stop.disabled && !stop.closest('[hidden]'),
  );
  const from = stops.indexOf(event.target as HTMLButtonElement);
  if (!step || from < 0) return;
  event.preventDefault();
  const target = Number.isFinite(step) ? (from + step + stops.length) % stops.length : step < 0 ? 0 : stops.length - 1;
  stops[target]!.focus();
}
