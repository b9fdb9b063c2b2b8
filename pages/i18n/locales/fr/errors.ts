/*
 * Supplies the French wording for three kinds of trouble: an attachment that cannot be shown yet
 * or at all, a return after a crash, and an application that will not start. The recovery and
 * startup groups overlap in what they offer, namely safe mode and exporting logs, but each has its
 * own sentences. The object is pure data, checked against the English one by type, and it calls
 * nothing.
 */
import type { Translation } from '../../catalogues/catalogue.ts';
import type { errors as english } from '../en/errors.ts';

/**
 * Paired entries cover different cases and must not be merged. attachment.pendingBody is for an
 * image still being checked, blockedBody for one that will not be displayed; recovery.crashBody
 * states that the display crashed, while uncleanBody only says that Corvela may not have closed
 * properly. The two startup failures point to each other as a way out: copyFailed suggests
 * exporting the logs, exportFailed suggests copying the details, so renaming either action means
 * editing the other's message. Several texts promise that sensitive data is masked before export,
 * a statement that depends on how the logs are prepared, not on this object.
 */
export const errors = {
  'attachment.blockedBody': 'Cette pièce jointe ne peut pas être affichée sans risque.',
  'attachment.blockedTitle': 'Pièce jointe indisponible',
  'attachment.pendingBody': 'Cette image est en cours de vérification avant d’être affichée.',
  'attachment.pendingTitle': 'Analyse de la pièce jointe',
  'attachment.retry': 'Relancer la vérification',
  'attachment.retryFailed': 'Impossible de vérifier la pièce jointe. Réessaie dans un instant.',
  'attachment.retrying': 'Vérification…',
  'recovery.continue': 'Continuer normalement',
  'recovery.crashBody':
    'L’affichage a planté la dernière fois. Ta session est intacte. Si tu exportes les journaux, les données sensibles restent masquées.',
  'recovery.detected': 'Détecté',
  'recovery.exportLogs': 'Exporter les journaux',
  'recovery.footnote':
    'Mots de passe, jetons, cookies, en-têtes d’authentification et secrets sont masqués avant l’export.',
  'recovery.kicker': 'Récupération',
  'recovery.logId': 'ID du journal',
  'recovery.resetSettings': 'Réinitialiser les paramètres locaux',
  'recovery.safeMode': 'Mode sans échec',
  'recovery.title': 'Corvela s’est remis d’un problème',
  'recovery.type': 'Type',
  'recovery.uncleanBody':
    'Corvela ne s’est peut-être pas fermé correctement la dernière fois. Continue normalement, ou démarre avec les services facultatifs en pause.',
  'startup.body':
    'Tes messages et tes paramètres sont en sécurité. Relance Corvela, ou démarre avec les services facultatifs en pause.',
  'startup.clearRecovery': 'Effacer le rapport de récupération',
  'startup.copyDetails': 'Copier les détails pour l’assistance',
  'startup.copyDetailsHint': 'Copie un court résumé sans données sensibles pour l’assistance.',
  'startup.copyFailed': 'Impossible de copier les détails. Essaie plutôt d’exporter les journaux.',
  'startup.detailsCopied': 'Détails copiés',
  'startup.developerDiagnostics': 'Diagnostic pour développeurs (développement local uniquement)',
  'startup.exportFailed': 'Impossible d’exporter les journaux. Copie plutôt les détails pour l’assistance.',
  'startup.exportLogs': 'Exporter les journaux',
  'startup.exportLogsHint': 'Enregistre les journaux sans données sensibles dans un fichier sur cet appareil.',
  'startup.guidanceBody':
    'Commence par relancer. Si ça ne suffit pas, ouvre le mode sans échec ou envoie les détails à notre équipe.',
  'startup.guidanceTitle': 'Ce que tu peux faire',
  'startup.kicker': 'Démarrage',
  'startup.logsExported': 'Journaux exportés',
  'startup.recordSaved': 'Un rapport de récupération sans données sensibles est enregistré sur cet appareil.',
  'startup.recoveryCleared': 'Rapport de récupération effacé',
  'startup.restart': 'Relancer Corvela',
  'startup.safeMode': 'Démarrer en mode sans échec',
  'startup.safeModeHint': 'Démarre Corvela avec les services facultatifs en pause.',
  'startup.title': 'Corvela n’a pas pu démarrer',
} satisfies Translation<typeof english>;
