import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { useIsNewestEntrance } from './useIsNewestEntrance.ts';
import './EntranceDialog.css';

interface EntranceDialogProps {
  kicker?: string | undefined;
  title: string;
  description?: string | undefined;
  /** Whose words go first when the person isn't let in: see `explainCode`. */
  topic?: string | undefined;
  /** What is shown. What somebody agreed to holds only for that; undefined while there is nothing to join. */
  subject: object | undefined;
  /** Whether nothing else is in the way. */
  isOpen?: boolean;
  /** What the person has to agree to, in their words. */
  consents: readonly string[];
  verb: string;
  onJoin(): Promise<ServiceResult | undefined>;
  onClose(): void;
  children: ReactNode;
}

/** Shows a community, and opens it to those who agree to what it asks. */
export function EntranceDialog(props: EntranceDialogProps) {
  const { subject, isOpen = true, consents, verb, onJoin, onClose, children, ...texts } = props;
  const [agreement, setAgreement] = useState({ subject, given: [] as readonly string[] });
  const given = agreement.subject === subject ? agreement.given : [];

  const isNewest = useIsNewestEntrance();
  const verbButton = useRef<HTMLButtonElement>(null);
  // Until there is something to join, only the way out can have the focus. Whoever types keeps it.
  useEffect(() => {
    if (!subject || document.activeElement instanceof HTMLInputElement) return;
    const consent = verbButton.current?.closest('footer')?.querySelector<HTMLElement>('input[type="checkbox"]');
    (consent ?? verbButton.current)?.focus();
  }, [subject]);

  return (
    <FormDialog
      {...texts}
      open={isNewest}
      className="communities-entrance-dialog"
      verb={verb}
      verbRef={verbButton}
      isComplete={subject !== undefined && isOpen && consents.every(consent => given.includes(consent))}
      foot={consents.map(consent => (
        <Checkbox
          key={consent}
          label={consent}
          checked={given.includes(consent)}
          onChange={isGiven => {
            const others = given.filter(one => one !== consent);
            setAgreement({ subject, given: isGiven ? [...others, consent] : others });
          }}
        />
      ))}
      onSubmit={onJoin}
      onClose={onClose}
    >
      {children}
    </FormDialog>
  );
}
