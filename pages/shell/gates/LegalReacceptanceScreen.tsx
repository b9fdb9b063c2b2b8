import { useState } from 'react';
import { AuthCard } from '#account/frame/AuthCard.tsx';
import { AuthFrame } from '#account/frame/AuthFrame.tsx';
import { LegalDocumentModal } from '#account/legal/LegalDocumentModal.tsx';
import { legalConfig } from '#account/legal/legalConfig.ts';
import type { LegalDocumentId } from '#account/legal/legalDocuments.ts';
import { Checkbox } from '#ui/choices/Checkbox.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import './LegalReacceptanceScreen.css';

interface LegalReacceptanceScreenProps {
  loading: boolean;
  error?: string | undefined;
  onAccept: () => void;
  onSignOut: () => void;
  /** Nobody could say whether the person has accepted: then there is nothing to accept either. */
  unavailable?: boolean;
  onRetry?: (() => void) | undefined;
}

const documents = [
  ['terms', 'Terms of Service'],
  ['privacy', 'Privacy Notice'],
] as const satisfies readonly [LegalDocumentId, string][];

/** For people whose acceptance is older than the documents. Its words are English in every language. */
export function LegalReacceptanceScreen({
  loading,
  error,
  onAccept,
  onSignOut,
  unavailable = false,
  onRetry,
}: LegalReacceptanceScreenProps) {
  const [isAccepted, setAccepted] = useState(false);
  const [shown, setShown] = useState<LegalDocumentId | null>(null);
  return (
    <AuthFrame label="Updated Corvela terms">
      <AuthCard
        className="legal-reaccept-view"
        icon="lock"
        tone={unavailable ? 'warning' : 'accent'}
        eyebrow={unavailable ? 'Connection unavailable' : 'Policy update'}
        title={unavailable ? "We couldn't check your policy acceptance" : "Review Corvela's updated terms"}
        subtitle={
          unavailable ? (
            'Corvela could not confirm your acceptance status. Try again when the connection recovers before continuing.'
          ) : (
            <>
              Your previous acceptance does not cover version <strong>{legalConfig.currentVersion}</strong>. Review the
              beta legal drafts before continuing.
            </>
          )
        }
      >
        <div className="shell-terms-documents">
          {documents.map(([id, name]) => (
            <button key={id} type="button" onClick={() => setShown(id)}>
              {name} <Icon name="chevronRight" size="sm" />
            </button>
          ))}
        </div>
        {!unavailable && (
          <Checkbox
            className="legal-acceptance-row"
            checked={isAccepted}
            disabled={loading}
            onChange={setAccepted}
            label="I accept the current Terms of Service and acknowledge the Privacy Notice."
          />
        )}
        {error && (
          <p role="alert" className="shell-terms-error">
            {error}
          </p>
        )}
        {unavailable ? (
          <Button
            kind="primary"
            size="l"
            className="onboarding-primary"
            busy={loading}
            disabled={!onRetry}
            onClick={onRetry}
          >
            {loading ? 'Checking...' : 'Try again'}
          </Button>
        ) : (
          <Button
            kind="primary"
            size="l"
            className="onboarding-primary"
            busy={loading}
            disabled={!isAccepted}
            onClick={onAccept}
          >
            {loading ? 'Recording...' : 'Accept and continue'}
          </Button>
        )}
        <footer className="account-card-foot">
          <button type="button" className="account-link" onClick={onSignOut}>
            Sign out
          </button>
          <small>
            These documents remain legal-review drafts. Acceptance evidence records the version and server timestamp.
          </small>
        </footer>
      </AuthCard>
      {shown && <LegalDocumentModal documentId={shown} onClose={() => setShown(null)} />}
    </AuthFrame>
  );
}
