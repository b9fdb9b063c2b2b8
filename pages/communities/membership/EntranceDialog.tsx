import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import './EntranceDialog.css';

interface EntranceDialogProps {
  kicker?: string | undefined;
  title: string;
  description?: string | undefined;
  /** What is shown. What somebody agreed to holds only for that; undefined while there is nothing to join. */
  subject: object | undefined;
  /** What the person has to agree to, in their words. */
  consents: readonly string[];
  verb: string;
  /** Answers why the person isn't in, or nothing when they are. */
  onJoin(): Promise<string | undefined>;
  onClose(): void;
  children: ReactNode;
}

/** Shows a community, and opens it to those who agree to what it asks. */
export function EntranceDialog({ subject, consents, verb, onJoin, onClose, children, ...texts }: EntranceDialogProps) {
  const { t } = useTranslation('common');
  const [agreement, setAgreement] = useState({ subject, given: [] as readonly string[] });
  const [isJoining, setJoining] = useState(false);
  const [problem, setProblem] = useState<string>();
  const given = agreement.subject === subject ? agreement.given : [];

  const verbButton = useRef<HTMLButtonElement>(null);
  // Until there is something to join, only the way out can have the focus. Whoever types keeps it.
  useEffect(() => {
    if (!subject || document.activeElement instanceof HTMLInputElement) return;
    const consent = verbButton.current?.closest('footer')?.querySelector<HTMLElement>('[role="checkbox"]');
    (consent ?? verbButton.current)?.focus();
  }, [subject]);

  async function join() {
    setJoining(true);
    setProblem(undefined);
    const reason = await onJoin();
    setJoining(false);
    if (reason === undefined) onClose();
    else setProblem(reason);
  }
  const actions = (
    <>
      {consents.map(consent => (
        <Checkbox
          key={consent}
          label={consent}
          checked={given.includes(consent)}
          disabled={isJoining}
          onChange={isGiven => {
            const others = given.filter(one => one !== consent);
            setAgreement({ subject, given: isGiven ? [...others, consent] : others });
          }}
        />
      ))}
      <Button onClick={onClose}>{t('action.cancel')}</Button>
      <Button
        ref={verbButton}
        kind="primary"
        busy={isJoining}
        disabled={!subject || consents.some(consent => !given.includes(consent))}
        onClick={join}
      >
        {verb}
      </Button>
    </>
  );
  return (
    <Dialog open {...texts} className="communities-entrance-dialog" onClose={onClose} actions={actions}>
      {children}
      {problem && (
        <Notice tone="warning" icon="warning">
          {problem}
        </Notice>
      )}
    </Dialog>
  );
}
