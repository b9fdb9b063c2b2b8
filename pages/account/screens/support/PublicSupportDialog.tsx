import { legalConfig } from '#core/config/legalConfig.ts';
import { DocumentDialog } from '../../legal/DocumentDialog.tsx';
import { supportTopics } from './supportTopics.ts';
import './PublicSupportDialog.css';

const { contactEmail, website } = legalConfig;

/** Help for people who can't sign in. It only tells where to write; opening it sends nothing. */
export const PublicSupportDialog = ({ onClose }: { onClose: () => void }) => (
  <DocumentDialog
    eyebrow="Corvela"
    title="Corvela Destek Merkezi"
    contentLabel="Destek bilgileri"
    closeLabel="Destek bilgilerini kapat"
    onClose={onClose}
  >
    <div className="account-support">
      <p>
        Yardım almak, kişisel verilerinle ilgili bir istekte bulunmak ya da bir içeriği bildirmek için giriş yapman
        gerekmez.
      </p>
      <section>
        <h3>Bize ulaş</h3>
        <p>
          <a href={`mailto:${contactEmail}`}>{contactEmail}</a>
        </p>
        <p>Şirket web sitesi: {website}</p>
        <p>
          Konu satırına “Corvela” ve isteğinin türünü yaz. Ne olduğunu kısaca anlat, kullandığın cihazı ve yaklaşık
          saati ekle. İstek bir hesapla ilgiliyse hesabın kayıtlı e-posta adresinden yaz.
        </p>
        <p>
          <strong>
            Bu pencereyi açmak hiçbir şey göndermez. Parola, tek kullanımlık kod, kurtarma anahtarı, ödeme bilgisi ve
            gereksiz kimlik belgelerini asla gönderme.
          </strong>
        </p>
      </section>
      {supportTopics.map(({ id, heading, paragraphs }) => (
        <section key={id} data-topic={id}>
          <h3>{heading}</h3>
          {paragraphs.map(paragraph => (
            <p key={paragraph}>{paragraph}</p>
          ))}
        </section>
      ))}
    </div>
  </DocumentDialog>
);
