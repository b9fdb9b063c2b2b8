import { useEffect, useRef } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { CommunityAddressSettings } from '../addresses/CommunityAddressSettings.tsx';
import { showSavedCommunity } from '../community/communityActions.ts';
import type { ManagementSectionProps } from '../management/managementSection.ts';
import { CommunitySettingsEditor } from './CommunitySettingsEditor.tsx';

/** The settings editor within a community's management. */
export function SettingsSection({ community, access, part, openInvite, setUnsaved }: ManagementSectionProps) {
  const shell = useShell();
  const editor = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const group = part && editor.current?.querySelector(`[data-part="${part}"]`);
    if (!group) return;
    group
      .querySelector<HTMLElement>('input:not([aria-hidden]), [role="radio"][aria-checked="true"]')
      ?.focus({ preventScroll: true });
    group.scrollIntoView();
  }, [part]);
  return (
    <div ref={editor}>
      {/* Outside a secret community its address leads nowhere. */}
      {community.visibility !== 'secret' && (
        <CommunityAddressSettings community={community} onOpenInvites={openInvite} />
      )}
      <CommunitySettingsEditor
        key={community.id}
        community={community}
        access={access}
        onUpdated={record => !shell.hasEnded && showSavedCommunity(shell, record)}
        onUnsaved={setUnsaved}
      />
    </div>
  );
}
