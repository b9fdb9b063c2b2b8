/*
 * Shows one settings page at a time beside a list of sections, which gives way to search results
 * while something is typed. The section comes in as a prop. A choice made here goes through open,
 * which loads the page with its pieces, then tells the shell, which hands the new section back.
 * Drafts are held outside the pages, so they outlast a change of section, and are cleared when the
 * dialog goes.
 */
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { settingsSectionLabel } from '#core/settings/settingsI18n.ts';
import { resolveSettingsSection, type SettingsSection } from '#core/settings/settingsSections.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { Contained } from '#shell/kernel/Contained.tsx';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { Lazy, preload, preloadLater } from '#shell/kernel/Lazy.tsx';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { SearchInput } from '#ui/fields/SearchInput.tsx';
import { PlacesDialog } from '#ui/layers/PlacesDialog.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { searchSettings } from '../search/searchSettings.ts';
import type { SettingsSearchEntry } from '../search/settingsSearchIndex.ts';
import { SectionList } from './parts/SectionList.tsx';
import { SettingsResult } from './parts/SettingsResult.tsx';
import { useFailureNotices } from './parts/useFailureNotices.ts';
import { useSoughtControl } from './parts/useSoughtControl.ts';
import { settingsDrafts } from './settingsDrafts.ts';
import { type SettingsPage, settingsPages, settingsPieces } from './settingsPages.ts';
import './SettingsModal.css';

interface SettingsModalProps extends DialogProps {
  /** Another one takes the person there while the settings are open. */
  section: SettingsSection;
}

export function SettingsModal({ section, onClose }: SettingsModalProps) {
  const { t, locale } = useSettingsTranslation();
  const { features, overlays, use } = useShell();
  const drafts = use(settingsDrafts);
  const pages = features.entriesOf(settingsPages);
  const pageOf = (section: SettingsSection) => pages.find(page => page.section === section);
  const [query, setQuery] = useState('');
  const seek = useSoughtControl();
  useFailureNotices();
  // clear is returned, not called: React runs it as the cleanup, so drafts are dropped when the
  // dialog unmounts and not when it opens.
  useEffect(() => drafts.clear, [drafts]);
  useEffect(() => preloadLater(pages.map(({ load }) => load)), [pages]);

  // Tries the section as given, then what it resolves to, then the first page. At least one page
  // must be registered for the last step to hold.
  const page = pageOf(section) ?? pageOf(resolveSettingsSection(section)) ?? pages[0]!;
  // Results whose section has no page here are left out, which is what allows openEntry to take
  // its page for granted.
  const entries = searchSettings(query, locale).filter(entry => pageOf(entry.section));

  const results = useRef<HTMLElement>(null);
  // The page asked for last. A ref, because a call of open that is still waiting must see the
  // newest choice and not the one of its own render.
  const chosen = useRef<SettingsPage>(undefined);
  // Whoever has closed the settings wants no page any more that was on its way.
  useEffect(
    () => () => {
      // No page equals undefined, so every open still waiting stops at its check.
      chosen.current = undefined;
    },
    [],
  );

  /** The old page stays until the new one is there. */
  async function open(next: SettingsPage, sought?: SettingsSearchEntry): Promise<void> {
    chosen.current = next;
    // A page that can't be loaded says so in its place.
    const pieces = features.entriesOf(settingsPieces).filter(piece => piece.section === next.section);
    // allSettled doesn't reject, so one part that fails to load neither stops the move nor hides
    // the others.
    await Promise.allSettled([next, ...pieces].map(part => preload(part.load)));
    // If Storage is still loading when Appearance is chosen, chosen holds Appearance, and Storage
    // ends here whenever it arrives.
    if (chosen.current !== next) return;
    overlays.openSettings(next.section, null);
    // Emptying the query brings the section list back in place of the results.
    setQuery('');
    // Comes last, once the section that holds the control has been asked for.
    if (sought) seek({ selector: sought.control, label: t(sought.title), isPage: sought.isPage });
  }

  const openEntry = (entry: SettingsSearchEntry) => void open(pageOf(entry.section)!, entry);

  /** From what was typed to what it has found. */
  function goOn(event: KeyboardEvent) {
    // Other keys, and any key while nothing is found, are left to the input.
    if (entries.length === 0 || (event.key !== 'Enter' && event.key !== 'ArrowDown')) return;
    event.preventDefault();
    // The first button in the list is the first result. Enter opens it, while the arrow only moves
    // the focus there.
    const button = results.current?.querySelector('button');
    // The dialog leaves its list, where that takes turns with the page, after a press only.
    if (event.key === 'Enter') button?.click();
    else button?.focus();
  }

  // Contained is keyed by section, so each page is mounted afresh and no component state passes
  // from one to the next.
  return (
    <PlacesDialog
      className="settings-modal"
      contentClassName="settings-content"
      title={t('settings.title')}
      place={page.section}
      heading={settingsSectionLabel(page.section, locale)}
      description={page.description && t(page.description)}
      onClose={onClose}
      tools={
        <SearchInput value={query} onChange={setQuery} onKeyDown={goOn} placeholder={t('nav.searchPlaceholder')} />
      }
      places={
        <PathNav label={t('settings.title')} next="raised">
          <ScrollArea overlay ref={results} className="settings-nav-body">
            {query.trim() ? (
              <>
                {entries.map(entry => (
                  <SettingsResult key={entry.title + entry.section} entry={entry} onOpen={() => openEntry(entry)} />
                ))}
                {entries.length === 0 && <p role="status">{t('nav.searchEmpty', { query: query.trim() })}</p>}
              </>
            ) : (
              <SectionList pages={pages} current={page} onOpen={one => void open(one)} />
            )}
          </ScrollArea>
        </PathNav>
      }
    >
      <Contained key={page.section} part={`settings.${page.section}`}>
        <Lazy load={page.load} props={{}} />
      </Contained>
      <SlotPlace slot={settingsPieces} props={{}} which={piece => piece.section === page.section} />
    </PlacesDialog>
  );
}
