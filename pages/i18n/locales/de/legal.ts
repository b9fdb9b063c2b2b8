import type { Translation } from '../../catalogues/catalogue.ts';
import type { legal as english } from '../en/legal.ts';

export const legal = {
  'age.checking': 'Altersfreigabe wird geprüft…',
  'age.failed':
    'Die Altersfreigabe konnte nicht geprüft werden. Der Zugang bleibt geschlossen, du kannst es noch einmal versuchen.',
  'age.featureRequired':
    'Diese Funktion verlangt eine Altersprüfung. In der Türkei nimmst du dafür einen Altersnachweis von e-Devlet.',
  'age.minimum':
    'Wer unter 15 ist, kann kein Konto aktivieren und den Dienst nicht nutzen. Eine eigene Altersangabe oder die Zustimmung zu den Bedingungen gilt nicht als Altersnachweis. Für 15- bis 17-Jährige bleibt der Zugang geschlossen, bis die nötigen Schutzmaßnahmen und eine zugelassene Prüfung bereitstehen.',
  'age.openFailed':
    'Das offizielle Prüffenster konnte nicht geöffnet werden. Erlaube Pop-ups und versuch es noch einmal.',
  'age.pending':
    'Die offizielle Prüfung läuft in einem anderen Fenster. Aktualisiere, sobald das Ergebnis bei uns ist. Das offene Fenster allein ist noch kein Nachweis.',
  'age.refresh': 'Status aktualisieren',
  'age.regionPolicyUnavailable':
    'Für diese Region gibt es noch keine gültige Zugangsregel. Wende dich an den Support. Ein anderes Land im Profil öffnet den Zugang nicht.',
  'age.regionReviewRequired':
    'Die Zugangsregion deines Kontos wurde noch nicht geprüft. Das sagt nichts über dein Alter aus. Bitte den Support, die Region zu prüfen.',
  'age.required': 'Weise dein Alter auf dem offiziellen Weg nach, bevor du weitermachst.',
  'age.restricted':
    'Wegen der Altersgrenze bekommst du keinen Zugang. Wenn das nicht stimmt, kannst du kostenlos eine Prüfung durch einen Menschen verlangen (auf Türkisch).',
  'age.signIn': 'Melde dich an, um zu sehen, was für dich gilt.',
  'age.start': 'Offizielle Prüfung starten',
  'age.starting': 'Wird gestartet…',
  'age.support': 'Entscheidung anfechten / Support',
  'age.title': 'Altersfreigabe',
  'age.unavailable':
    'Der offizielle Altersnachweis ist gerade nicht möglich. Diese Seite prüft dein Alter nicht und öffnet keinen Zugang.',
  'age.uploadFailed':
    'Der Nachweis konnte nicht geprüft werden. Sieh nach, ob es der offizielle ist, und versuch es noch einmal.',
  'age.uploadToken': 'Altersnachweis von e-Devlet hochladen',
  'age.verified': 'Dein Altersnachweis ist gültig.',
  'terms.accept': 'Akzeptieren und weiter',
  'terms.accepting': 'Wird gespeichert…',
  'terms.body':
    'Deine frühere Zustimmung gilt nicht für Version {{version}}. Lies die rechtlichen Entwürfe der Beta, bevor es weitergeht.',
  'terms.checking': 'Wird geprüft…',
  'terms.consent': 'Ich akzeptiere die aktuellen Nutzungsbedingungen und habe die Datenschutzhinweise gelesen.',
  'terms.eyebrow': 'Neue Bedingungen',
  'terms.first': 'Du hast den Bedingungen noch nicht zugestimmt. Lies Version {{version}}, bevor es weitergeht.',
  'terms.label': 'Neue Bedingungen von Corvela',
  'terms.note':
    'Diese Dokumente sind Entwürfe in rechtlicher Prüfung. Gespeichert werden die Version und die Zeit des Servers.',
  'terms.retry': 'Noch einmal versuchen',
  'terms.signOut': 'Abmelden',
  'terms.title': 'Lies die neuen Bedingungen von Corvela',
  'terms.uncheckedBody': 'Versuch es noch einmal, wenn die Verbindung wieder steht. Danach geht es weiter.',
  'terms.uncheckedEyebrow': 'Keine Verbindung',
  'terms.uncheckedTitle': 'Deine Zustimmung ließ sich nicht prüfen',
} satisfies Translation<typeof english>;
