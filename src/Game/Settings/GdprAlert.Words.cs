namespace QuietPieces.Game.Settings;

// The question comes before the tables, and so before their texts.
public static partial class GdprAlert
{
    private static readonly Words English = new(
        "Privacy Policy Updates",
        "We’ve embraced a few changes in our Privacy Policy to make it even easier to understand what data we collect, how it’s processed and the controls you have. "
        + "You can find more details about our updates for new European data protection laws (GDPR) by reading our Privacy Policy and Terms of Service. "
        + "By continuing, you are confirming that you are over the age of 16 or under guidance of the holder of your parental responsibility and agree to our revisions.",
        "Privacy Policy", "Terms of Service", "CONTINUE");

    /// <summary>By the first two letters of a language.</summary>
    private static readonly Dictionary<string, Words> Translated = new()
    {
        ["de"] = new(
            "Neues zum Datenschutz",
            "Wir haben unsere Datenschutzerklärung überarbeitet, damit noch leichter zu verstehen ist, welche Daten wir sammeln, wie wir sie verarbeiten und was du selbst bestimmen kannst. "
            + "Mehr über die Änderungen zum neuen europäischen Datenschutzrecht (DSGVO) steht in der Datenschutzerklärung und in den Nutzungsbedingungen. "
            + "Wenn du weitermachst, bestätigst du, dass du über 16 Jahre alt bist oder mit Zustimmung deiner Erziehungsberechtigten spielst, und stimmst den Änderungen zu.",
            "Datenschutz", "Nutzungsbedingungen", "WEITER"),
        ["es"] = new(
            "Novedades sobre privacidad",
            "Hemos cambiado algunas cosas de nuestra política de privacidad para que sea aún más fácil entender qué datos recogemos, cómo los tratamos y qué puedes decidir tú. "
            + "Encontrarás más detalles sobre los cambios por las nuevas leyes europeas de protección de datos (RGPD) en la política de privacidad y en las condiciones de uso. "
            + "Al continuar, confirmas que tienes más de 16 años o que cuentas con la orientación de tus padres o tutores, y aceptas estos cambios.",
            "Privacidad", "Condiciones de uso", "CONTINUAR"),
        ["fr"] = new(
            "Du nouveau sur la confidentialité",
            "Nous avons revu notre politique de confidentialité pour que vous compreniez encore plus facilement quelles données nous recueillons, comment nous les traitons et ce que vous pouvez décider. "
            + "Les changements liés aux nouvelles lois européennes sur la protection des données (RGPD) sont expliqués dans la politique de confidentialité et dans les conditions d’utilisation. "
            + "En continuant, vous confirmez avoir plus de 16 ans ou jouer sous la responsabilité de vos parents ou tuteurs, et vous acceptez ces changements.",
            "Confidentialité", "Conditions d’utilisation", "CONTINUER"),
        ["id"] = new(
            "Pembaruan kebijakan privasi",
            "Kami mengubah beberapa hal dalam kebijakan privasi agar lebih mudah dipahami data apa yang kami kumpulkan, bagaimana data itu diolah, dan apa yang bisa kamu atur. "
            + "Rincian perubahan untuk undang-undang perlindungan data Eropa yang baru (GDPR) ada di kebijakan privasi dan ketentuan layanan. "
            + "Dengan melanjutkan, kamu menyatakan bahwa usiamu di atas 16 tahun atau kamu didampingi orang tua atau wali, dan kamu menyetujui perubahan ini.",
            "Kebijakan privasi", "Ketentuan layanan", "LANJUTKAN"),
        ["it"] = new(
            "Novità sulla privacy",
            "Abbiamo rivisto la nostra informativa sulla privacy perché sia ancora più facile capire quali dati raccogliamo, come li trattiamo e che cosa puoi decidere tu. "
            + "Le modifiche per le nuove leggi europee sulla protezione dei dati (GDPR) sono spiegate nell’informativa sulla privacy e nelle condizioni d’uso. "
            + "Continuando confermi di avere più di 16 anni o di giocare con la guida dei tuoi genitori o tutori, e accetti queste modifiche.",
            "Privacy", "Condizioni d’uso", "CONTINUA"),
        ["ja"] = new(
            "プライバシーポリシーの更新",
            "どのようなデータを集め、どう扱い、あなたが何を選べるのかがもっとわかりやすくなるよう、プライバシーポリシーを見直しました。"
            + "ヨーロッパの新しいデータ保護法（GDPR）にともなう変更について、くわしくはプライバシーポリシーと利用規約をご覧ください。"
            + "続けると、16歳以上であること、または保護者の指導のもとで遊んでいることを確認し、変更に同意したことになります。",
            "プライバシーポリシー", "利用規約", "続ける"),
        ["ko"] = new(
            "개인정보 처리방침이 바뀌었어요",
            "어떤 데이터를 모으고, 어떻게 처리하며, 무엇을 직접 정할 수 있는지 더 쉽게 알 수 있도록 개인정보 처리방침을 고쳤습니다. "
            + "유럽의 새 개인정보 보호법(GDPR)에 따른 변경 내용은 개인정보 처리방침과 이용 약관에서 자세히 볼 수 있습니다. "
            + "계속하면 만 16세 이상이거나 보호자의 지도를 받고 있음을 확인하고 변경 내용에 동의하게 됩니다.",
            "개인정보 처리방침", "이용 약관", "계속"),
        ["pt"] = new(
            "Novidades sobre privacidade",
            "Mudamos alguns pontos da nossa política de privacidade para que fique ainda mais fácil entender quais dados coletamos, como eles são tratados e o que você pode decidir. "
            + "Os detalhes das mudanças por causa das novas leis europeias de proteção de dados (GDPR) estão na política de privacidade e nos termos de uso. "
            + "Ao continuar, você confirma que tem mais de 16 anos ou a orientação dos seus pais ou responsáveis e concorda com essas mudanças.",
            "Privacidade", "Termos de uso", "CONTINUAR"),
        ["ru"] = new(
            "Новое о конфиденциальности",
            "Мы изменили политику конфиденциальности, чтобы было ещё проще понять, какие данные мы собираем, как их обрабатываем и чем вы можете управлять. "
            + "Подробнее об изменениях в связи с новыми европейскими законами о защите данных (GDPR) рассказано в политике конфиденциальности и в условиях использования. "
            + "Продолжая, вы подтверждаете, что вам больше 16 лет или что вы играете под присмотром родителей либо опекунов, и соглашаетесь с изменениями.",
            "Конфиденциальность", "Условия использования", "ПРОДОЛЖИТЬ"),
        ["th"] = new(
            "การ​เปลี่ยนแปลง​นโยบาย​ความเป็นส่วนตัว",
            "เรา​ปรับ​นโยบาย​ความเป็นส่วนตัว​ให้​เข้าใจ​ง่าย​ขึ้น​ว่า​เรา​เก็บ​ข้อมูล​อะไร นำ​ไป​ใช้​อย่างไร และ​คุณ​เลือก​อะไร​ได้​บ้าง อ่าน​รายละเอียด​การ​เปลี่ยนแปลง​ตาม​กฎหมาย​คุ้มครอง​ข้อมูล​ใหม่​ของ​ยุโรป (GDPR) ได้​ใน​นโยบาย​ความเป็นส่วนตัว​และ​ข้อกำหนด​การใช้งาน เมื่อ​เล่น​ต่อ คุณ​ยืนยัน​ว่า​มี​อายุ​เกิน 16 ปี หรือ​อยู่​ใน​การ​ดูแล​ของ​ผู้ปกครอง และ​ยอมรับ​การ​เปลี่ยนแปลง​นี้",
            "นโยบาย​ความเป็นส่วนตัว", "ข้อกำหนด​การใช้งาน", "ต่อไป"),
        ["vi"] = new(
            "Cập nhật về quyền riêng tư",
            "Chúng tôi đã sửa chính sách quyền riêng tư để bạn dễ hiểu hơn chúng tôi thu thập dữ liệu gì, xử lý ra sao và bạn có thể tự quyết định điều gì. "
            + "Chi tiết về những thay đổi theo luật bảo vệ dữ liệu mới của châu Âu (GDPR) có trong chính sách quyền riêng tư và điều khoản sử dụng. "
            + "Khi tiếp tục, bạn xác nhận rằng bạn trên 16 tuổi hoặc được cha mẹ hay người giám hộ hướng dẫn, và đồng ý với những thay đổi này.",
            "Quyền riêng tư", "Điều khoản sử dụng", "TIẾP TỤC"),
        ["zh"] = new(
            "隐私政策更新",
            "我们修改了隐私政策，让你更容易了解我们收集哪些数据、如何处理，以及你可以控制什么。"
            + "关于欧洲新数据保护法（GDPR）带来的变化，详情请见隐私政策和服务条款。"
            + "继续即表示你确认自己已年满16岁，或在监护人的指导下游戏，并同意这些修改。",
            "隐私政策", "服务条款", "继续"),
    };

    private static Words Own => Translated.GetValueOrDefault(QelFAppInfo.GetSystemLanguageForShort().Split('-')[0], English);

    private sealed record Words(string Title, string Message, string Policy, string Terms, string Continue);
}
