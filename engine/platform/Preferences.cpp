/*
 * Keeps named values in a JSON object in memory and routes secret names to a credential store
 * instead. Setters and erasers only mark the object as changed; flush() then serializes it whole
 * through the virtual write().
 */
#include "engine/platform/Preferences.h"

namespace engine {
namespace {
std::unique_ptr<Preferences> store;
}

Preferences& Preferences::current() {
  if (!store) store = std::make_unique<Preferences>();
  return *store;
}
void Preferences::use(std::unique_ptr<Preferences> other) { store = std::move(other); }

// `credentials` must not be null when there are names, because the other methods use it unchecked
// for a secret name.
void Preferences::keepSecret(std::set<std::string> names, std::unique_ptr<Credentials> credentials) {
  secretNames_ = std::move(names);
  secrets_ = std::move(credentials);
}

bool Preferences::has(const std::string& name) const {
  return isSecret(name) ? secrets_->find(name).has_value() : values_.contains(name);
}

std::string Preferences::text(const std::string& name, const std::string& fallback) const {
  if (isSecret(name)) return secrets_->find(name).value_or(fallback);
  const Json* value = values_.get(name);
  // A value of another type counts as missing, so the fallback is returned.
  return value && value->isText() ? value->text() : fallback;
}

std::int64_t Preferences::number(const std::string& name, std::int64_t fallback) const {
  const Json* value = values_.get(name);
  return value && value->isWhole() ? value->whole() : fallback;
}

bool Preferences::set(const std::string& name, const std::string& text) {
  if (isSecret(name)) return secrets_->set(name, text);
  values_.insert_or_assign(name, text);
  return changed_ = true;
}

bool Preferences::set(const std::string& name, std::int64_t number) {
  values_.insert_or_assign(name, number);
  return changed_ = true;
}

void Preferences::erase(const std::string& name) {
  if (isSecret(name))
    secrets_->erase(name);
  else if (values_.erase(name))
    changed_ = true;
}

void Preferences::clear() {
  for (const std::string& name : secretNames_) secrets_->erase(name);
  values_.clear();
  changed_ = true;
}

bool Preferences::flush() {
  // The mark is cleared only after a successful write, so a failed flush is repeated by the next
  // one. Without changes nothing is written and the result is true.
  if (changed_ && write(Json(values_).dump())) changed_ = false;
  return !changed_;
}

}  // namespace engine
