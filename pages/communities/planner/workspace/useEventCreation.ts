import { useEffect, useEffectEvent, useRef } from 'react';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';

const loadWizard = async () => (await import('../wizard/CreateEventWizard.tsx')).CreateEventWizard;

interface Creation {
  /** Somebody came to plan an event: it begins at once. */
  isCreating: boolean;
  /** Where they came from to do so. */
  communityId: string | undefined;
  onCreated(event: CommunityEvent): void;
}

/** Answers what a button does that plans an event. */
export function useEventCreation({ isCreating, communityId, onCreated }: Creation): () => void {
  const { dialogs, navigation } = useShell();
  const create = () => void dialogs.open(loadWizard, { communityId, onCreated });
  const isAsked = useRef(false);
  const createAtOnce = useEffectEvent(() => {
    if (isAsked.current) return;
    isAsked.current = true;
    create();
    // Whoever comes back to this place later doesn't plan another.
    void navigation.open('events');
  });
  useEffect(() => {
    if (isCreating) createAtOnce();
    else isAsked.current = false;
  }, [isCreating]);
  return create;
}
