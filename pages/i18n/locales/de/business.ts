import type { Translation } from '../../catalogues/catalogue.ts';
import type { business as english } from '../en/business.ts';

export const business = {
  'about.category': 'Kategorie',
  'about.founded': 'Gegründet',
  'about.location': 'Standort',
  'about.title': 'Über uns',
  'about.website': 'Website',
  'follow.failed': 'Wer hier folgt, ließ sich nicht laden.',
  'page.actions': 'Was du tun kannst',
  'page.aria': 'Unternehmensprofil',
  'page.namedAria': 'Unternehmensprofil von {{name}}',
  'posts.empty': 'Noch keine Beiträge',
  'posts.more': 'Weitere Beiträge',
  'posts.products': 'Produkte in diesem Beitrag',
  'posts.title': 'Beiträge',
  'purchase.body':
    'Links zu Produkten öffnen sich im Browser auf {{site}}. Gekauft und bezahlt wird auf der Website des Anbieters.',
  'purchase.title': 'Kaufen',
  'refusal.BUSINESS_PROFILE_UNAVAILABLE': 'Dieses Unternehmen hat keine öffentliche Seite mehr.',
  'refusal.PRODUCT_SHARING_OFF': 'Dieses Unternehmen lässt seine Produkte nicht in Communitys teilen.',
  'sections.aria': 'Bereiche des Profils',
  'sections.products': 'Produkte',
  'sections.showcase': 'Schaufenster',
  'showcase.choose': 'Arrangement wählen',
  'showcase.chosen': 'Vom Unternehmen ausgewählt',
  'showcase.points': 'Entdecke die Produkte über die nummerierten Punkte.',
  'showcase.setup': 'Arrangement {{number}}',
  'showcase.setups': 'Arrangements',
  'showcase.spotlight': 'Im Rampenlicht',
  'verified.body':
    'Corvela hat geprüft, wer hinter diesem Unternehmen steht. Über die Qualität der Produkte sagt das nichts.',
  'verified.explanation':
    'Geprüft wird, wer das Unternehmen ist. Angaben zu Produkten und Kaufbedingungen siehst du dir am besten auf der Website des Anbieters an.',
  'verified.how': 'Was wird geprüft?',
  'verified.title': 'Verifiziertes Unternehmen',
} satisfies Translation<typeof english>;
