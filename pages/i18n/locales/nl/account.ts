import type { Translation } from '../../catalogues/catalogue.ts';
import type { account as english } from '../en/account.ts';

export const account = {
  'linking.AUTH_IDENTITY_ALREADY_LINKED': 'Dit account is al gekoppeld aan een Corvela-account.',
  'linking.AUTH_LINKING_DISABLED': 'Accounts koppelen is uitgeschakeld. Probeer het later opnieuw.',
  'linking.AUTH_NETWORK_ERROR': 'Controleer je verbinding en probeer het opnieuw.',
  'linking.AUTH_RATE_LIMITED': 'Te veel pogingen. Wacht even en probeer het opnieuw.',
  'linking.AUTH_SESSION_FAILED': 'Je sessie is verlopen. Log opnieuw in.',
  'linking.connecting': 'Rond het koppelen af in je browser.',
  'linking.disconnected': 'Het account is ontkoppeld.',
  'linking.failure': 'Het koppelen kon niet worden gestart. Probeer het opnieuw.',
  'linking.unavailable': 'Momenteel niet beschikbaar',
  'phone.optional':
    'Aanbevolen voor de veiligheid van je account. Je kunt dit overslaan en later doen bij Instellingen.',
  'phone.optionalSettings': 'Aanbevolen voor de veiligheid van je account. Deze stap is optioneel.',
  'phone.title': 'Telefoonverificatie',
  'phone.unavailable': 'Telefoonverificatie is nu niet beschikbaar.',
  'quickLock.body': 'Je blijft ingelogd. Je berichten zijn verborgen tot je ontgrendelt.',
  'quickLock.eyebrow': 'Snelle vergrendeling',
  'quickLock.password': 'Wachtwoord van je account',
  'quickLock.title': 'Corvela is vergrendeld',
  'quickLock.unlock': 'Ontgrendelen',
  'quickLock.wrongPassword': 'Dit wachtwoord klopt niet.',
} satisfies Translation<typeof english>;
