/*
 * Turns tab-separated design tables into fighters that carry their skills and buffs. A table comes
 * as two files: the plain name, such as "charter", lists the columns, and the one ending in 2
 * holds the rows. reload() gathers all six texts before analysisData() parses them. There fighters
 * come first, then buffs, then skills, because a skill copies its buffs and is appended to the
 * fighter that owns it.
 */
#include "features/console/AnalysisTxt.h"

#include "core/utils/StringUtils.h"
#include "features/fight/battleData.h"

namespace {

struct TableRow {
    std::map<std::string, std::string> cells;  // by column
    size_t length = 0;                         // cells without a column included

    // A column that the row lacks reads as empty text, where at() alone would throw.
    std::string text(const std::string& column) const { return cells.contains(column) ? cells.at(column) : ""; }
    double number(const std::string& column) const { return orNothing(toNumber(text(column))); }
    int32_t integer(const std::string& column) const { return toInt(number(column)); }
    bool isOne(const std::string& column) const { return text(column) == "1"; }
};

// Splits at "\r\n" alone; a lone "\n" stays within its line. Blank lines in the middle are kept,
// but a break at the very end adds no empty line.
std::vector<std::string> tableLines(std::string_view text)
{
    std::vector<std::string> lines;
    for (size_t end; (end = text.find("\r\n")) != text.npos; text.remove_prefix(end + 2)) lines.emplace_back(text.substr(0, end));
    if (!text.empty()) lines.emplace_back(text);
    return lines;
}

// "int hp;a comment" names the column "hp".
std::vector<std::string> tableColumns(std::string_view structure)
{
    std::vector<std::string> columns;
    for (const std::string& line : tableLines(structure)) {
        const std::vector<std::string> words = StringUtils::split(line.substr(0, line.find(';')), ' ');
        // A line without a usable second word takes no column number, so the names after it move
        // up by one. The data must have no cell for such a line.
        if (words.size() > 1 && !words[1].empty() && words[1] != "null") columns.push_back(words[1]);
    }
    return columns;
}

// Pairs cells and columns by position: the third cell goes under the third name. Cells beyond the
// last column are dropped from the map but still count in the row's length, which analysisData()
// uses to skip stubs.
std::vector<TableRow> tableRows(std::string_view structure, std::string_view data, size_t headings)
{
    const std::vector<std::string> columns = tableColumns(structure), lines = tableLines(data);
    std::vector<TableRow> rows;
    // The first line that begins with a tab, so with an empty first cell, ends the table, and
    // whatever follows it is ignored. A text with no more lines than headings gives no rows.
    for (size_t line = headings; line < lines.size() && !lines[line].starts_with('\t'); ++line) {
        std::vector<std::string> cells = StringUtils::split(lines[line], '\t');
        TableRow& row = rows.emplace_back();
        row.length = cells.size();
        for (size_t k = 0; k < std::min(cells.size(), columns.size()); ++k) {
            // Every double quote goes, inside the cell as well as around it.
            std::erase(cells[k], '"');
            row.cells[columns[k]] = std::move(cells[k]);
        }
    }
    return rows;
}

// Adds shares of the four base stats to the column's own figure. With str 10, sta 10 and hp 100,
// HP_MAX is 40 + 140 + 100 = 280.
FighterAttributes attributesOfRow(const TableRow& row)
{
    using namespace PlayerConst;
    const double str = row.number("str"), inte = row.number("inte"), agi = row.number("agi"), sta = row.number("sta");
    FighterAttributes dict;
    dict.set(HP_MAX, 4 * str + 14 * sta + row.number("hp"));
    dict.set(ATK, str + row.number("atk"));
    dict.set(DEF, str / 10 + agi / 36 + sta / 25 + row.number("def"));
    dict.set(MAG, inte + row.number("mag"));
    dict.set(MDF, inte / 15 + sta / 30 + row.number("mdf"));
    dict.set(ACRI, agi / 9 + row.number("acri"));
    dict.set(ACRIR, agi / 27 + sta / 14 + row.number("acrir"));
    dict.set(HIT, str / 15 + agi / 20 + row.number("hit"));
    dict.set(DODGE_NEW, agi / 10 + row.number("dodge"));
    // The names below stand in the order of the keys from ADM on: "adm" fills ADM, "admr" the key
    // after it. Inserting or moving a name shifts the attribute of all that follow.
    int32_t key = ADM;
    for (const char* column : {"adm", "admr", "mdm",  "mdmr", "hel",  "hell", "mpmax", "mpinitial", "mpi",  "mpcr", "hpc",
                               "mpc", "adma", "mdma", "adms", "mdms", "lfs",  "mcri",  "brbp",      "brbd", "cdrp", "cdrd"})
        dict.set(key++, row.number(column));
    // A fighter starts with full health, so this must come after HP_MAX is set.
    dict.set(HP_INIT, dict[HP_MAX]);
    return dict;
}

// Fighters and skills alike get this level; no column of the tables is read for it.
constexpr int32_t tableLevel = 10;

FighterData fighterOfRow(const TableRow& row)
{
    FighterData fighter;
    fighter.id = Long(uint32_t(row.integer("id")), uint32_t(row.integer("id")));
    fighter.level = tableLevel;
    fighter.name = row.text("name");
    fighter.icon = row.text("phoRes");
    fighter.res = row.text("res");
    fighter.scale = row.text("scale");
    fighter.quality = row.integer("initialRank");
    fighter.star = row.integer("initialStars");
    fighter.locate = row.integer("locate");
    fighter.type = row.integer("type");
    fighter.dict = attributesOfRow(row);
    return fighter;
}

BuffData buffOfRow(const TableRow& row)
{
    return {.id = row.integer("id"),
            .type = row.integer("type1"),
            .type2 = row.integer("type2"),
            .effect = row.text("effectId"),
            .isCover = row.isOne("stack")};
}

// Copies up to two known buffs and completes the copies with the skill's own columns, such as
// buff1Camp and buff1Base for the first. As they are copies, two skills can use one buff with
// different targets and strengths.
std::vector<BuffData> buffsOfSkillRow(const TableRow& row, const std::map<int32_t, BuffData>& known)
{
    std::vector<BuffData> buffs;
    for (const std::string prefix : {"buff1", "buff2"}) {
        const int32_t id = row.integer(prefix + "Id");
        // An id of zero or below, or one that the buff table lacks, leaves the skill without that
        // buff and raises no error.
        if (id <= 0 || !known.contains(id)) continue;
        BuffData& buff = buffs.emplace_back(known.at(id));
        buff.camp = row.integer(prefix + "Camp");
        buff.range = row.integer(prefix + "Scope");
        buff.rule = row.integer(prefix + "Choose");
        buff.baseNum = row.number(prefix + "Base");
        buff.buffGrown = row.number(prefix + "Grown");
        buff.dur = row.number(prefix + "Last");
        // The value starts at the base alone; buffGrown is stored but not added here.
        buff.propNum = buff.baseNum;
    }
    return buffs;
}

SkillData skillOfRow(const TableRow& row, const std::map<int32_t, BuffData>& buffs)
{
    SkillData skill;
    skill.level = tableLevel;
    skill.id = row.integer("id");
    skill.type = row.integer("type");
    skill.commandCD = row.number("worldCd");
    skill.skillkCD = row.number("selfCd");
    skill.initCD = row.number("initialCd");
    skill.isCanBeBreak = row.isOne("skillBreak");
    skill.isCanBeHurtBreak = row.isOne("hurtBreak");
    skill.isCanBeFlash = row.isOne("beDodge");
    skill.isCanBreakSkill = row.isOne("otherBreak");
    skill.camp = row.integer("camp");
    skill.range = row.integer("scope");
    skill.rule = row.integer("choose");
    skill.priority = row.integer("priority");
    skill.isManual = row.isOne("manual");
    skill.addEnergy = row.integer("mpAdd");
    skill.useEnergy = row.integer("mpUse");
    skill.hurtType = row.integer("dmgType");
    skill.normalAttackCoefficient = row.number("aDmgRate");
    skill.magicAttackCoefficient = row.number("mDmgRate");
    skill.grown1 = row.integer("grown1");
    skill.base1 = row.number("base1");
    skill.value1 = row.number("value1");
    skill.grown2 = row.integer("grown2");
    skill.base2 = row.number("base2");
    skill.value2 = row.number("value2");
    skill.bloodLevel = row.integer("lfsRate");
    skill.hits = row.integer("hits");
    skill.bulletSpeed = row.integer("bulletSpeed");
    skill.bulletTatget = row.integer("bulletTatget");
    skill.bulletTrack = row.text("bulletTrack");
    skill.bulletBehavior = row.integer("bulletHit");
    skill.castRes = row.text("castRes");
    skill.shootRes = row.text("shootRes");
    skill.castEffect = row.text("castEffect");
    skill.shootEffect = row.text("shootEffect");
    skill.bulletEffect = row.text("bulletEffect");
    skill.hitEffect = row.text("hitEffect");
    skill.castSound = row.text("castSound");
    skill.shootSound = row.text("shootSound");
    skill.bulletSound = row.text("bulletSound");
    skill.hitSound = row.text("hitSound");
    skill.cutinPlay = row.text("cutinplay");
    skill.shootDelay = row.number("shooteffectlag");
    skill.hurtDelay = row.number("hurtlag");
    skill.hurtEffect = row.text("hurteffect");
    skill.slot = row.integer("slot");
    skill.extrigger = row.integer("extrigger");
    skill.extriggernum = row.integer("extriggernum");
    skill.exeffect = row.integer("exeffect");
    skill.exeffectvalue = row.integer("exeffectvalue");
    readHits(row.text("hitsInterval"), skill);
    skill.buffs = buffsOfSkillRow(row, buffs);
    return skill;
}

}  // namespace

// Starts the load and returns at once. FighterDict keeps its old content until the files are
// there, so whoever needs the new fighters must wait for loadCallback.
void AnalysisTxt::reload()
{
    std::vector<std::string> files;
    for (const std::string name : {"charter", "charter2", "skill", "skill2", "buff", "buff2"})
        files.push_back("assets/test/table/" + name + ".txt");
    const auto keep = [this](FileItem& file) { texts_[file.fileName] = engine::asText(file.bytes); };
    const auto parse = [this] {
        // The exchange leaves texts_ empty for the next load. The callback comes after the parse,
        // because its receiver reads FighterDict straight away.
        analysisData(std::exchange(texts_, {}));
        loadCallback();
    };
    batch_ = make<FileList>();  // of several loads the last counts
    batch_->fileList(std::move(files));
    batch_->addCallBack({this, keep}, {this, parse});
    batch_->load();
}

// A table that is absent from the texts reads as empty and gives no rows. Clearing FighterDict
// ends the life of its fighters, so pointers into it must not be kept across a load. Of two rows
// with one id the later wins.
void AnalysisTxt::analysisData(Texts texts)
{
    FighterDict.clear();
    for (const TableRow& row : tableRows(texts["charter"], texts["charter2"], 1))
        FighterDict[row.integer("id")] = fighterOfRow(row);

    std::map<int32_t, BuffData> buffs;
    // A row of a single cell, such as a blank line, is no buff.
    for (const TableRow& row : tableRows(texts["buff"], texts["buff2"], 1))
        if (row.length > 1) buffs[row.integer("id")] = buffOfRow(row);

    // This table has three heading lines where the others have one. Rows with fewer than ten cells
    // are skipped, as are skills whose heroId matches no fighter read above.
    for (const TableRow& row : tableRows(texts["skill"], texts["skill2"], 3)) {
        const auto owner = FighterDict.find(row.integer("heroId"));
        if (row.length >= 10 && owner != FighterDict.end()) owner->second.skills.push_back(skillOfRow(row, buffs));
    }
}
