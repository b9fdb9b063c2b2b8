import { useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { IconName } from '#ui/icons/drawings.ts';
import { Menu } from '#ui/layers/Menu.tsx';

export interface FeedShareAction {
  readonly id: string;
  readonly icon: IconName;
  readonly label: string;
  readonly hint?: string;
  /** Answers false when it didn't work: the menu then stays for another try. */
  run(): Promise<boolean>;
}

interface FeedShareMenuProps {
  title: string;
  buttonLabel: string;
  actions: readonly FeedShareAction[];
  /** What leads on to somewhere else: the menu goes at once. */
  onWrite?: { label: string; hint: string; run(): void } | undefined;
}

const shownFor = 900;

/** Ways to pass something on. The one that was taken says so before the menu goes. */
export function FeedShareMenu({ title, buttonLabel, actions, onWrite }: FeedShareMenuProps) {
  const { t } = useTranslation('feed');
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState<boolean>();
  const [doneId, setDoneId] = useState<string>();

  async function run(action: FeedShareAction) {
    if (!(await action.run())) return;
    setDoneId(action.id);
    setTimeout(() => {
      setOpen(false);
      setDoneId(undefined);
    }, shownFor);
  }
  return (
    <>
      <IconButton
        ref={button}
        icon="share"
        size="s"
        label={buttonLabel}
        aria-haspopup="menu"
        aria-expanded={isOpen ?? false}
        onClick={() => setOpen(!isOpen)}
      />
      {/* A long feed has many of these buttons, and hardly any is ever pressed. */}
      {isOpen !== undefined && (
        <Menu
          anchor={isOpen ? button.current : null}
          label={title}
          onClose={() => setOpen(false)}
          items={[
            ...(onWrite
              ? [{ icon: 'edit' as const, label: onWrite.label, detail: onWrite.hint, onSelect: onWrite.run }]
              : []),
            ...actions.map(action => ({
              icon: action.id === doneId ? ('check' as const) : action.icon,
              label: action.label,
              text: action.id === doneId ? t('share.done') : undefined,
              detail: action.hint,
              staysOpen: true,
              onSelect: () => run(action),
            })),
          ]}
        />
      )}
    </>
  );
}
