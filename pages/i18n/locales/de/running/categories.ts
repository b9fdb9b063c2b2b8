import type { Translation } from '../../../catalogues/catalogue.ts';
import type { categories as english } from '../../en/running/categories.ts';

export const categories = {
  add: 'Kategorie anlegen',
  'archive.body':
    'Ihre Produkte verlassen diesen Entwurf. Deine Seite bleibt, wie sie ist, bis du wieder veröffentlichst.',
  'archive.confirm': 'Archivierung in den Entwurf aufnehmen',
  'archive.title': 'Diese Kategorie zum Archivieren vorbereiten?',
  'archive.verb': 'Archivieren',
  capacity:
    'Verschiedene Produkte im Entwurf und beibehaltene Profilverknüpfungen belegen zusammen höchstens 6 Plätze.',
  'categoryRead.BUSINESS_VERIFICATION_REQUIRED': 'Die Kategorien dieses Unternehmens sind gerade nicht da.',
  'categoryRead.OTHER': 'Das hat nicht geklappt. Dein Entwurf bleibt; sieh ihn durch und versuch es noch einmal.',
  'categoryRead.PERMISSION_DENIED': 'Die Kategorien dieses Unternehmens sind gerade nicht da.',
  'categoryRefusal.BUSINESS_VERIFICATION_REQUIRED': 'Die Kategorien dieses Unternehmens sind gerade nicht da.',
  'categoryRefusal.CATEGORY_CAPACITY_EXCEEDED': 'In dieser Kategorie ist kein Platz mehr.',
  'categoryRefusal.CATEGORY_SLOT_OCCUPIED':
    'Diese Kategorie oder ihr Platz hat sich geändert. Wähle sie in der aktuellen Liste noch einmal.',
  'categoryRefusal.INVALID_RESPONSE':
    'Ob das gespeichert ist, steht nicht fest. Versuch genau diese Änderung noch einmal, bevor du eine neue beginnst.',
  'categoryRefusal.NETWORK':
    'Ob das gespeichert ist, steht nicht fest. Versuch genau diese Änderung noch einmal, bevor du eine neue beginnst.',
  'categoryRefusal.OTHER': 'Das hat nicht geklappt. Dein Entwurf bleibt; sieh ihn durch und versuch es noch einmal.',
  'categoryRefusal.PERMISSION_DENIED': 'Die Kategorien dieses Unternehmens sind gerade nicht da.',
  'categoryRefusal.SUGGESTIONS_REFUSED':
    'Die Vorschläge ließen sich nicht hinzufügen. Sieh dir die Kategorien und die freien Plätze an.',
  'categoryRefusal.VALIDATION_ERROR': 'Prüfe Namen und Kurznamen der Kategorie.',
  'categoryRefusal.VERSION_CONFLICT':
    'Diese Kategorie oder ihr Platz hat sich geändert. Wähle sie in der aktuellen Liste noch einmal.',
  changed: 'Änderungen noch nicht eingereicht',
  choose: 'Produkte auswählen',
  current: 'Derzeit im Profil',
  'current.none': 'Noch keine Kategorien veröffentlicht',
  edit: 'Kategorie bearbeiten',
  empty: 'Noch keine Kategorien',
  heading: 'Deine Kategorien',
  hint: 'Ordne deine Produkte so, wie dein Unternehmen arbeitet.',
  history: 'Bisherige Prüfungen',
  'history.latest': 'Die letzten 25 Einreichungen werden gezeigt.',
  kept: 'Profilverknüpfung bleibt',
  missing: 'Keine Angaben zum Produkt',
  moreAria: 'Mehr zu {{name}}',
  name: 'Name der Kategorie',
  'new': 'Neue Kategorie',
  outdated: 'Der Entwurf hat sich seit dem Einreichen geändert. Die neue Ordnung muss selbst geprüft werden.',
  overtaken: 'Von späteren Änderungen überholt',
  places: '{{count}} / {{most}} Produktplätze',
  'publicationRead.BUSINESS_VERIFICATION_REQUIRED': 'Der Stand der Veröffentlichung ist gerade nicht da.',
  'publicationRead.OTHER':
    'Das hat nicht geklappt. Sieh dir erst den neuen Stand an, bevor du es noch einmal versuchst.',
  'publicationRead.PERMISSION_DENIED': 'Der Stand der Veröffentlichung ist gerade nicht da.',
  'publicationRefusal.BUSINESS_VERIFICATION_REQUIRED': 'Der Stand der Veröffentlichung ist gerade nicht da.',
  'publicationRefusal.INVALID_RESPONSE':
    'Ob das geklappt hat, steht nicht fest. Versuch genau das noch einmal, bevor du etwas anderes beginnst.',
  'publicationRefusal.NETWORK':
    'Ob das geklappt hat, steht nicht fest. Versuch genau das noch einmal, bevor du etwas anderes beginnst.',
  'publicationRefusal.OTHER':
    'Das hat nicht geklappt. Sieh dir erst den neuen Stand an, bevor du es noch einmal versuchst.',
  'publicationRefusal.PERMISSION_DENIED': 'Der Stand der Veröffentlichung ist gerade nicht da.',
  'publicationRefusal.REVIEW_REQUIRED':
    'Der Entwurf hat sich seit dem Einreichen geändert. Die neue Ordnung muss selbst geprüft werden.',
  'publicationRefusal.VERSION_CONFLICT':
    'Das hat nicht geklappt. Sieh dir erst den neuen Stand an, bevor du es noch einmal versuchst.',
  'publish.body':
    'Die geprüften Zuordnungen von Kategorien und Produkten gelten zusammen. Die Veröffentlichung der Produkte und Werberechte bleiben davon unabhängig.',
  'publish.confirm': 'Veröffentlichung bestätigen',
  'publish.question': 'Diese freigegebene Fassung auf deine Seite bringen?',
  'publish.verb': 'Diese Fassung veröffentlichen',
  'publishing.separate':
    'Prüfung und Veröffentlichung sind zwei Schritte. Was freigegeben ist, ändert das Profil erst, wenn du es veröffentlichst.',
  'publishing.title': 'Veröffentlichung im Profil',
  'retry.action': 'Dasselbe noch einmal',
  'retry.request': 'Dieselbe Anfrage noch einmal',
  'retry.save': 'Noch einmal speichern',
  'review.changed':
    'Der Entwurf hat sich seit dem Einreichen geändert. Über diese Fassung kann niemand mehr entscheiden.',
  'review.closed': 'Über diese Fassung kann gerade niemand entscheiden.',
  'review.draft': 'Version des Entwurfs',
  'review.empty': 'Diese Fassung hat keine Kategorien. Wird sie veröffentlicht, verschwinden die bisherigen.',
  'review.intro':
    'Sieh dir genau die Fassung an, die das Unternehmen eingereicht hat: seine Kategorien und welche Produkte darin stehen.',
  'review.notPublic': 'Nicht öffentlich',
  'review.products': '{{count}} / {{most}} Produkte',
  'review.scope':
    'Entschieden wird nur über diese Ordnung. Über das Profil, die Produkte und Werbung wird getrennt entschieden.',
  'review.slot': 'Platz {{number}}',
  'review.snapshot': 'Eingereichte Kategorien',
  'review.status': 'Aktueller Stand',
  'review.status.approved': 'Freigegeben',
  'review.status.rejected': 'Änderungen erbeten',
  'review.status.submitted': 'In Prüfung',
  revision: 'Fassung {{number}}',
  save: 'Änderung speichern',
  slug: 'Kurzname',
  slugHelp: 'Nimm Kleinbuchstaben, Ziffern, Binde- oder Unterstriche.',
  slugTaken: 'Eine andere Kategorie hat schon diesen Kurznamen.',
  'submit.body':
    'Das Einreichen gibt keine Produkte frei und veröffentlicht kein Profil. Corvela prüft diese Zuordnungen gesondert.',
  'submit.confirm': 'Einreichen bestätigen',
  'submit.question': 'Diesen gespeicherten Entwurf zur Prüfung einreichen?',
  'suggest.agree': 'Ich habe die Angaben geprüft. Sie dürfen für Vorschläge verwendet werden.',
  'suggest.cancel': 'Vorbereitung abbrechen',
  'suggest.cancelBody':
    'Das geht, solange die Vorbereitung nicht begonnen hat. Später kannst du wieder um Vorschläge bitten.',
  'suggest.cancelled': 'Die letzte Vorbereitung wurde abgebrochen. Sieh deine Angaben durch und beginne neu.',
  'suggest.cancelTitle': 'Vorbereitung der Kategorien abbrechen?',
  'suggest.confirmCancel': 'Anfrage abbrechen',
  'suggest.country': 'Land (freiwillig)',
  'suggest.description': 'Beschreibe dein Unternehmen',
  'suggest.descriptionHelp': 'Erkläre, was du tust, für wen, und was dein Unternehmen auszeichnet.',
  'suggest.example': 'Beispiel vom eigenen Computer. Dieser Vorschlag kommt nicht vom echten KI-Dienst.',
  'suggest.full': 'Freie Plätze: {{count}}. Wähle nicht mehr.',
  'suggest.industry': 'Branche',
  'suggest.intro':
    'Beschreib, was ihr macht, und lass eine KI die ersten Kategorien vorschlagen. Du kannst die Vorschläge ändern und auswählen, welche du willst.',
  'suggest.invalid': 'Prüfe die Namen und Kurznamen der Kategorien. Jeder Kurzname muss einmalig sein.',
  'suggest.keep': 'Weiter vorbereiten',
  'suggest.name': 'Name des Unternehmens',
  'suggest.privacy': 'Verwendet wird nur, was du hier einträgst.',
  'suggest.products': 'Produkte und Dienste',
  'suggest.productsHelp': 'Nenne Beispiele für das, was du verkaufst oder anbietest.',
  'suggest.queued': 'Dein Kategorievorschlag wartet darauf, vorbereitet zu werden.',
  'suggest.result': 'Deine Kategorievorschläge',
  'suggest.resultHelp': 'Bearbeite Namen und Kurznamen und wähle dann die Kategorien, die du möchtest.',
  'suggest.selected': 'Ausgewählte Kategorien: {{count}}',
  'suggest.slots': 'Was du auswählst, kommt als Entwurf auf die freien Plätze.',
  'suggest.take': 'In den Entwurf übernehmen',
  'suggest.title': 'Kategorien für dein Unternehmen',
  'suggest.unclear': 'Was noch unklar ist',
  'suggest.verb': 'Kategorien vorschlagen lassen',
  'suggest.working': 'Dein Vorschlag wird gerade vorbereitet.',
  'suggestionRefusal.OTHER': 'Das hat nicht geklappt. Deine Angaben bleiben; sieh noch einmal nach dem Stand.',
  'suggestionRefusal.PRODUCER_NOT_CONFIGURED':
    'Kategorievorschläge per KI gibt es gerade nicht. Deine Angaben bleiben erhalten; du kannst Kategorien selbst anlegen.',
  'suggestionRequest.INVALID_INPUT': 'Das hat nicht geklappt. Deine Angaben bleiben; sieh noch einmal nach dem Stand.',
  'suggestionRequest.INVALID_RESPONSE':
    'Ob deine Anfrage angekommen ist, steht noch nicht fest. Schick dieselbe noch einmal, um weiterzumachen.',
  'suggestionRequest.NETWORK':
    'Ob deine Anfrage angekommen ist, steht noch nicht fest. Schick dieselbe noch einmal, um weiterzumachen.',
  'suggestionRequest.PRODUCER_NOT_CONFIGURED':
    'Kategorievorschläge per KI gibt es gerade nicht. Deine Angaben bleiben erhalten; du kannst Kategorien selbst anlegen.',
  'suggestionRequest.VERSION_CONFLICT':
    'Das hat nicht geklappt. Deine Angaben bleiben; sieh noch einmal nach dem Stand.',
  title: 'Kategorien',
  unlisted: 'Die Produkte zur Auswahl sind gerade nicht da.',
  view: 'Seite ansehen',
} satisfies Translation<typeof english>;
