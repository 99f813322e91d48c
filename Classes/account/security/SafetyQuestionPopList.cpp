/*
 * Fills a drop-down list with the questions of a reply and ties it to the field that shows the
 * choice. The field has to stand in its place before create() is called, since the list takes its
 * position from it. A choice copies the row's question into the field, so the field alone holds
 * the result.
 */
#include "account/security/SafetyQuestionPopList.h"

SafetyQuestionPopList* SafetyQuestionPopList::create(Node* parent, QuestionListItemLayout* field,
                                                     const ptc::GetQuestionList::response& reply) {
  const auto& questions = reply.get_all_safe_question();
  // An empty reply ends here, before the call to front() below, which needs at least one question.
  if (questions.empty()) return nullptr;
  // The box starts at the field's lower left corner, and the list hangs from there by its own top
  // left corner.
  const Rect box = field->getBoundingBox();
  auto* list = make<SafetyQuestionPopList>(parent, field, Place{box.x, box.y, anchor::topLeft, usualSize});
  for (const auto& question : questions) {
    QuestionListItemLayout* row = QuestionListItemLayout::create();
    row->setQuestion(question.get_safe_question());
    list->addChoice(row, [field, row] { field->setQuestion(row->getQuestion()); });
  }
  field->setQuestion(questions.front().get_safe_question());
  return list;
}

QuestionListItemLayout* addQuestionField(Node* parent, float y) {
  QuestionListItemLayout* field = QuestionListItemLayout::create();
  const Size size = field->getContentSize();
  // The background is a child of the parent, added before the field so that it is drawn beneath
  // it.
  addNineSlice(parent, "general_input_normal.png", {960, y, anchor::bottom, size});
  addPicture(field, "pop_list_triangle.png", {size.width - 22, size.height / 2, anchor::right});
  return add(parent, field, {960, y, anchor::bottom});
}
